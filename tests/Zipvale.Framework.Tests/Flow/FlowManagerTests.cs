using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Flow;

public sealed class FlowManagerTests : FlowTest
{
    [Theory]
    [InlineData("", "LIST", " < LIST", "Home closes, List loading, List loaded, List opens from HOME, Home goes")]
    [InlineData("", "HOME", " < HOME", "Home handles HOME")]
    [InlineData("", "CLOSE_ALL", " < HOME", "Home handles CLOSE_ALL")]
    [InlineData("", "HOME_ANEW", " < HOME", "Home closes, Home goes, Home loading, Home loaded, Home opens from HOME")]
    [InlineData("", "NOTE", "HOME < NOTE", "Home is covered, Note loading, Note loaded, Note opens from HOME")]
    [InlineData("NOTE", "CLOSE", " < HOME", "Note closes, Home is back from NOTE, Note goes")]
    [InlineData("NOTE", "HOME", " < HOME", "Note closes, Home is back from NOTE, Note goes")]
    [InlineData("NOTE", "HINT", "HOME NOTE < HINT", "Note is covered, Hint loading, Hint loaded, Hint opens from NOTE")]
    [InlineData(
        "NOTE",
        "HINT_INSTEAD",
        "HOME < HINT",
        "Note closes, Hint loading, Hint loaded, Hint opens from NOTE, Note goes"
    )]
    [InlineData(
        "NOTE HINT",
        "LIST_ALONE",
        "HOME < LIST",
        "Note closes, Hint closes, List loading, List loaded, List opens from HINT, Note goes, Hint goes"
    )]
    [InlineData("", "HINT_INSTEAD", "HOME < HINT", "Home is covered, Hint loading, Hint loaded, Hint opens from HOME")]
    [InlineData("HINT NOTE", "NOTE_ALONE", "HOME HINT < NOTE", "Note handles NOTE_ALONE")]
    [InlineData(
        "HINT NOTE",
        "CLOSE_ALL",
        " < HOME",
        "Hint closes, Note closes, Home is back from NOTE, Hint goes, Note goes"
    )]
    [InlineData("NOTE", "LIST", " < LIST", "List loading, List loaded, List opens from NOTE, Home goes, Note goes")]
    public void AnActionDecidesWhatBecomesOfTheViewsShown(string before, string action, string stack, string recorded)
    {
        Go("HOME", before.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        TakeRecorded();
        var isDisplayed = false;
        Assert.True(Flow.TriggerAction(action, onViewDisplayed: () => isDisplayed = true));
        Frames(6);
        Assert.Equal(recorded, TakeRecorded());
        Assert.Equal(stack, Stack);
        Assert.True(isDisplayed);
        AssertUsable();
    }

    [Theory]
    [InlineData("", "LIST", "HOME", " < HOME", "Home handles LIST")]
    [InlineData("", "NOTE", "HOME", " < HOME", "Home handles NOTE")]
    [InlineData(
        "",
        "HOME",
        "LIST",
        " < LIST",
        "Home closes, List loading, List loaded, List opens from HOME, Home goes"
    )]
    [InlineData("NOTE", "HINT", "HOME", " < HOME", "Note closes, Home is back from NOTE, Note goes")]
    [InlineData("NOTE", "HINT", "", " < HOME", "Note closes, Home is back from NOTE, Note goes")]
    [InlineData("NOTE", "HINT", "UNKNOWN", " < HOME", "Note closes, Home is back from NOTE, Note goes")]
    [InlineData("NOTE HINT", "LIST", "NOTE", "HOME < NOTE", "Hint closes, Note is back from HINT, Hint goes")]
    public void ARedirectedActionClosesOnlyWhatItsNewViewReplaces(
        string before,
        string action,
        string target,
        string stack,
        string recorded
    )
    {
        Go("HOME", before.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        TakeRecorded();
        Flow.RedirectAction += _ => target;
        Assert.True(Flow.TriggerAction(action));
        Frames(6);
        Assert.Equal((stack, recorded), (Stack, TakeRecorded()));
        Assert.Equal(ViewStateId.Opened, Flow.CurrentView!.State);
    }

    [Fact]
    public void AViewThatOpensAPopupWhenItIsLoadedOpensOnceThePopupHasClosed()
    {
        Scenes.Register("List", static () => new GreetingScene("NOTE"));
        Go("HOME", "LIST");
        Assert.Equal("LIST < NOTE", Stack);
        TakeRecorded();

        Flow.TriggerAction("CLOSE");
        Frames(6);

        Assert.Equal("Note closes, List opens from HOME, Note goes", TakeRecorded());
        Assert.Equal("1", Flow.CurrentView!.GetParameter("page"));
        Flow.TriggerAction("NOTE");
        Frames(6);
        Flow.TriggerAction("CLOSE");
        Frames(6);
        Assert.Contains("List is back from NOTE", TakeRecorded());
    }

    [Fact]
    public void AnActionIsCompleteAlthoughItsViewLeadsToItselfWhenItIsLoaded()
    {
        Scenes.Register("List", static () => new GreetingScene("LIST"));
        Go("HOME");
        var displayed = 0;
        Flow.TriggerAction("LIST", onViewDisplayed: () => displayed++);
        Frames(6);
        Assert.Equal((1, " < LIST"), (displayed, Stack));
        AssertUsable();
    }

    [Fact]
    public void AViewThatIsLoadedWhileNobodyLooksOpensWhenTheFocusReturns()
    {
        Go("HOME");
        TakeRecorded();
        Application.SetFocus(false);
        Flow.TriggerAction("LIST");
        Frames(20);
        Assert.Equal("Home closes, List loading", TakeRecorded());

        Application.SetFocus(true);
        Frames(6);
        Assert.Equal("List loaded, List opens from HOME, Home goes", TakeRecorded());
        AssertUsable();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AScreenIsDrawnOnlyOnceTheOneBeforeItIsUnloaded(bool hasFocus)
    {
        Go("HOME");
        new SceneObject("Camera", typeof(Camera)).KeepAcrossScenes();
        var drawn = new List<string>();
        Camera.BeforeDraw += NoteScreens;
        DelayCall.ByOneFrame(() => Flow.TriggerAction("LIST"));
        Frames(2);
        Application.SetFocus(hasFocus);
        Frames(20);
        Application.SetFocus(true);
        Frames(6);
        Camera.BeforeDraw -= NoteScreens;
        Assert.Equal(["Home", "List"], drawn.Distinct());

        void NoteScreens(Camera camera) =>
            drawn.Add(string.Join(" and ", Scenes.All.Select(static scene => scene.Name)));
    }

    [Fact]
    public void PopupsStandInFrontOfWhatTheyCoverWithTheOverlayBetween()
    {
        Flow.OverlayTemplate = new SceneObject("Overlay");
        Go("HOME", "NOTE");
        var overlay = SceneObject.Find("Overlay(Copy)")!;
        Assert.Equal(-4, Flow.CurrentView!.Transform.LocalPosition.Z);
        Assert.Equal(-3, overlay.Transform.LocalPosition.Z);
        Assert.True(Flow.TriggerAction("HINT"));
        Frames(6);
        Assert.Equal(-5, Flow.CurrentView!.Transform.LocalPosition.Z);
        Assert.Equal((true, -5), (overlay.IsActive, overlay.Transform.LocalPosition.Z));
        Assert.True(Flow.TriggerAction("HOME"));
        Frames(6);
        Assert.False(overlay.IsActive);
    }

    /// <summary>Tries each target with each combination of switches, on one to three views.</summary>
    [Fact]
    public void TheOverlayLiesBehindTheTopViewAsLongAsAPopupHasIt()
    {
        Flow.OverlayTemplate = new SceneObject("Overlay");
        Go("HOME", "NOTE");
        var overlay = SceneObject.Find("Overlay(Copy)")!;
        var wrong = new List<string>();
        foreach (var before in new[] { "", "NOTE", "NOTE HINT" })
        {
            foreach (var target in new[] { "", "HOME", "NOTE" })
            {
                for (var switches = 0; switches < 32; switches++)
                {
                    if (target.Length > 0 || before.Length > 0)
                    {
                        Try(before, target, switches);
                    }
                }
            }
        }

        Assert.Empty(wrong);

        void Try(string before, string target, int switches)
        {
            var action = new ActionNode("TRY", target, Has(1), Has(2), Has(4), true, Has(8), Has(16), false, false);
            Flow.FlowActions["TRY"] = action;
            Go("HOME", before.Split(' ', StringSplitOptions.RemoveEmptyEntries));
            Assert.True(Flow.TriggerAction("TRY"));
            Frames(6);
            AssertUsable();
            var depth = overlay.IsActive ? overlay.Transform.LocalPosition.Z : 0;
            var expected = Flow.OverlayStack.SkipLast(1).Contains(true)
                ? Math.Min(Flow.CurrentView!.Transform.LocalPosition.Z + 1, FlowManager.OverlayDepth)
                : 0;
            if (depth != expected)
            {
                wrong.Add($"{before} -> {target} {switches}: {depth}, not {expected}");
            }

            bool Has(int bit) => (switches & bit) != 0;
        }
    }

    [Fact]
    public void ParametersOfTheCallerComeBeforeThoseOfTheActionAndTheView()
    {
        Go("HOME");
        Flow.Views["LIST"].AddParameter("page", "9");
        Flow.Views["LIST"].AddParameter("sort", "up");
        Flow.TriggerAction("LIST", new Dictionary<string, object?> { ["page"] = 2, ["FROM"] = "me" });
        Frames(6);
        var view = Flow.CurrentView!;
        Assert.Equal(
            ["FROM: HOME", "page: 2", "ACTION: LIST", "sort: up"],
            view.Parameters!.Select(static entry => $"{entry.Key}: {entry.Value}")
        );
        Assert.Equal(("HOME", "LIST"), (view.FromViewKey, view.FromActionKey));
        Assert.Contains(
            "Log: FlowManager: Tried to add the parameter page twice with the values \"2\" and \"1\"",
            Logged
        );
    }

    [Theory]
    [InlineData("LIST", false, " as the current view is null")]
    [InlineData("NONE", true, " as it isn't defined in the view HOME")]
    [InlineData("UNKNOWN", true, " as the view UNKNOWN isn't defined")]
    public void WhatCannotBeTriggeredIsSaid(string action, bool isHome, string reason)
    {
        if (isHome)
        {
            Go("HOME");
        }

        Assert.False(Flow.TriggerAction(action));
        Assert.Equal($"Log: FlowManager: Can't trigger the action {action}{reason}", Logged[^1]);
        Assert.False(Flow.IsBusy);
    }

    [Fact]
    public void AnActionWaitsForARunningOneOnlyWhenItMay()
    {
        Go("HOME");
        Flow.TriggerAction("NOTE");
        Assert.False(Flow.TriggerAction("LIST_LATER"));
        Assert.False(Flow.TriggerAction("HOME"));
        Frames(12);
        Assert.Equal(" < LIST", Stack);
        AssertUsable();
    }

    [Fact]
    public void AnActionThatWaitsOutlastsAViewThatLeadsOnAtOnce()
    {
        Go("HOME");
        Flow.TriggerAction("NOTE", onViewDisplayed: () => Flow.TriggerAction("HINT"));
        Flow.TriggerAction("LIST_LATER");
        for (var frame = 0; frame < 16; frame++)
        {
            Assert.Equal(Flow.IsBusy, !FlowManager.IsTouchInputEnabled());
            Frame();
        }

        Assert.Contains("Hint opens from NOTE", TakeRecorded());
        Assert.Equal(" < LIST", Stack);
        AssertUsable();
    }

    [Fact]
    public void TheAnalyticsContextOfAViewEndsHoweverItGoes()
    {
        Go("HOME", "NOTE");
        Assert.Equal("Home.Note.", TavroTelemetry.GetFullContext());
        Go("HOME", "NOTE", "CLOSE", "NOTE", "LIST");
        Assert.Equal("List.", TavroTelemetry.GetFullContext());
        Go("HOME", "NOTE");
        Scenes.Unload("Note");
        Frames(2);
        Assert.Equal("Home.", TavroTelemetry.GetFullContext());
        Flow.TriggerAction("NOTE");
        Frames(6);
        Scenes.Unload("Home");
        Frames(2);
        Assert.Equal(("Note.", " < NOTE"), (TavroTelemetry.GetFullContext(), Stack));
        Flow.CurrentView!.AddComponent<Clinger>();
        Flow.CurrentView.InitViewComponents();
        Flow.TriggerAction("LIST");
        Frames(6);
        Assert.Equal("List.", TavroTelemetry.GetFullContext());
    }

    [Fact]
    public void TheViewBelowIsBackWhenOtherCodeUnloadsThatOnTop()
    {
        Go("HOME", "NOTE");
        TakeRecorded();
        Scenes.Unload("Note");
        Frames(2);
        Assert.Equal("Note goes, Home is back from NOTE", TakeRecorded());
        AssertUsable();

        Flow.TriggerAction("NOTE");
        Frames(6);
        Scenes.Unload("Note").Completed += _ => Assert.True(Flow.TriggerAction("LIST"));
        Frames(8);
        Assert.Equal(" < LIST", Stack);

        Scenes.Unload("List");
        Frames(2);
        Assert.Equal(" < ", Stack);
        Go("HOME");
        AssertUsable();
    }

    [Fact]
    public void AnActionWaitsForTheViewThatReturnsWhenOtherCodeUnloadsThatOnTop()
    {
        Scenes.Register("Home", static () => new DreamerScene());
        Go("HOME", "NOTE");
        Scenes.Unload("Note");
        while (!Flow.IsBusy)
        {
            Frame();
        }

        Assert.False(FlowManager.IsTouchInputEnabled());
        Assert.False(Flow.TriggerAction("LIST_LATER"));
        Frames(12);
        Assert.Equal(" < LIST", Stack);
        AssertUsable();
    }

    [Fact]
    public void AnActionFromAnAnalyticsHandlerWaitsForTheViewThatReturns()
    {
        Go("HOME", "NOTE");
        TakeRecorded();
        var handler = new EndHandler("Note", () => Flow.TriggerAction("LIST_LATER"));
        TavroTelemetry.AddTimedEventHandler(handler);
        Scenes.Unload("Note");
        Frames(8);
        TavroTelemetry.RemoveHandler(handler);
        Assert.StartsWith("Note goes, Home is back from NOTE, Home closes, List loading", TakeRecorded());
        Assert.Equal(" < LIST", Stack);
        AssertUsable();
    }

    [Fact]
    public void TheFlowDoesNotWaitForAViewThatIsGone()
    {
        Scenes.Register("Hint", static () => new CurtainScene());
        Go("HOME");
        Flow.TriggerAction("HINT");
        Frames(6);
        Assert.True(Flow.IsBusy);
        Scenes.Unload("Hint");
        Frames(2);
        AssertUsable();

        Scenes.Register("Note", static () => new ClutcherScene());
        Flow.TriggerAction("NOTE");
        Frames(6);
        Flow.TriggerAction("CLOSE");
        Frames(6);
        Assert.True(Flow.IsBusy);
        TakeRecorded();
        Scenes.Unload("Note");
        Frames(2);
        AssertUsable();
        Assert.Equal("Home is back from NOTE", TakeRecorded());
    }

    [Fact]
    public void APartOfAViewMayAddOthersWhenTheViewIsLoaded()
    {
        Scenes.Register("List", static () => new BuildingScene());
        Go("HOME", "LIST");
        Assert.False(Flow.TriggerAction("HOME"));
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Exception"));
    }

    [Fact]
    public void AViewOpensAlthoughAnActionWasTriggeredWhileItsLoadingScreenWentAway()
    {
        Flow.LoadingScreenTemplate = new SceneObject("Loading").AddComponent<SlowLoadingScreen>();
        Go("HOME");
        TakeRecorded();

        Flow.TriggerAction("HOME_ANEW");
        while (!TakeRecorded().EndsWith("loaded", StringComparison.Ordinal))
        {
            Frame();
        }

        Assert.False(Flow.TriggerAction("NOTE"));
        Assert.False(Flow.TriggerAction("LIST_LATER"));
        Frames(12);

        Assert.StartsWith("Home opens from HOME, Home closes", TakeRecorded());
        Assert.Equal(" < LIST", Stack);
        AssertUsable();
    }

    [Fact]
    public void TheLoadingScreenStaysWhenAViewThatIsLoadedLeadsOnWithIt()
    {
        Scenes.Register("List", static () => new GreetingScene("HOME_ANEW"));
        Flow.FlowActions["LIST"] = new ActionNode("LIST", "LIST", true, false, false, true, false, false, false, false);
        Flow.LoadingScreenTemplate = new SceneObject("Loading").AddComponent<LoadingScreen>();
        var seen = new List<string>();
        Flow.OnLoadingScreenShown = () => seen.Add("shown");
        Flow.OnLoadingScreenHidden = () => seen.Add("hidden");
        Go("HOME", "LIST");
        Frames(6);
        Assert.Equal(" < HOME", Stack);
        Assert.Equal(["shown", "hidden"], seen);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALoadingScreenThatIsStillClosingDoesSoBeforeItShowsAgain(bool isDestroyed)
    {
        Scenes.Register("List", static () => new GreetingScene("HOME"));
        Flow.FlowActions["LIST"] = new ActionNode("LIST", "LIST", true, false, false, true, false, false, false, false);
        var template = new SceneObject("Loading").AddComponent<SlowLoadingScreen>();
        template.DestroyOnHidden = isDestroyed;
        Flow.LoadingScreenTemplate = template;
        var seen = new List<string>();
        Flow.OnLoadingScreenShown = () => seen.Add("shown");
        Flow.OnLoadingScreenHidden = () => seen.Add("hidden");
        for (var frame = 0; frame < 6; frame++)
        {
            Go("HOME");
            seen.Clear();
            Flow.TriggerAction("LIST");
            while (Flow.IsBusy)
            {
                Frame();
            }

            Frames(frame);
            Flow.TriggerAction("HOME_ANEW");
            Frames(20);
            Assert.Equal(["shown", "hidden", "shown", "hidden"], seen);
        }
    }

    [Fact]
    public void ALoadingScreenThatIsSetLaterIsShownToo()
    {
        var seen = new List<string>();
        Flow.OnLoadingScreenShown = () => seen.Add("shown");
        Flow.OnLoadingScreenHidden = () => seen.Add("hidden");
        Go("HOME", "HOME_ANEW");
        Flow.LoadingScreen = new SceneObject("Loading").AddComponent<LoadingScreen>();
        Flow.TriggerAction("HOME_ANEW");
        Frames(6);
        Assert.Equal(["shown", "hidden"], seen);
    }

    [Fact]
    public void APermissionsGuideClosesAlthoughTheAnswerCameWhileItsLoadingScreenWentAway()
    {
        CameraManager.Init();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        CameraManager.Instance.RegisterCamera("GUICamera", camera, applyAspect: false);
        Scenes.Register("Note", static () => new GuideScene());
        Flow.LoadingScreenTemplate = new SceneObject("Loading").AddComponent<SlowLoadingScreen>();
        Go("HOME");
        Flow.TriggerAction("NOTE_LOADING");
        Frames(20);

        Assert.Equal(" < HOME", Stack);
        AssertUsable();
    }

    [Fact]
    public void APartOfAViewMayRefuseUntilItIsDestroyed()
    {
        Go("HOME");
        var part = Flow.CurrentView!.AddComponent<Refusal>();
        Flow.CurrentView.InitViewComponents();
        Assert.False(Flow.TriggerAction("LIST"));
        EngineObject.DestroyNow(part);
        Assert.True(Flow.TriggerAction("LIST"));
    }

    [Theory]
    [InlineData("HOME", "BROKEN", "asked", "")]
    [InlineData("HOME", "BROKEN", "loading", "")]
    [InlineData("HOME", "BROKEN", "loaded", "")]
    [InlineData("HOME", "BROKEN", "opens", "")]
    [InlineData("HOME", "BROKEN", "closes", "")]
    [InlineData("HOME", "BROKEN", "loadingLater", "")]
    [InlineData("HOME", "BROKEN", "opensLater", "")]
    [InlineData("HOME", "BROKEN", "closesLater", "")]
    [InlineData("HOME", "BROKEN_NOTE", "opens", "")]
    [InlineData("HOME", "BROKEN_NOTE", "is", "NOTE CLOSE")]
    [InlineData("HOME", "RUIN", "", "")]
    [InlineData("HOME", "RUIN_LOADING", "", "")]
    [InlineData("HOME", "RUIN_NOTE", "", "")]
    [InlineData("HOME", "EMPTY", "", "")]
    [InlineData("HOME", "NOWHERE", "", "")]
    public void AViewThatFailsLeavesTheGameUsable(string first, string action, string failsIn, string after)
    {
        Recorder.FailsIn = failsIn;
        Go(first, [action, .. after.Split(' ', StringSplitOptions.RemoveEmptyEntries)]);
        Frames(6);
        AssertUsable();
        Assert.True(Flow.TriggerAction("LIST"));
        Frames(6);
        Assert.Equal(" < LIST", Stack);
        AssertUsable();
        Assert.Contains(
            Logged,
            static line => line.Contains("broken") || line.Contains("ruined") || line.Contains("o scene ")
        );
    }

    [Theory]
    [InlineData("opensLater")]
    [InlineData("closesLater")]
    public void AViewOpensAndClosesOnceAlthoughARoutineFailsMeanwhile(string failsIn)
    {
        (Recorder.FailsIn, Recorder.IsEndingAnyway) = (failsIn, true);
        Go("HOME");
        var displayed = new List<string>();
        string[] actions = ["BROKEN_NOTE", "NOTE", "CLOSE", "HINT_INSTEAD", "CLOSE"];
        foreach (var action in actions)
        {
            while (!Flow.TriggerAction(action, onViewDisplayed: () => displayed.Add(action)))
            {
                Frame();
            }
        }

        Frames(6);
        Assert.Equal(actions, displayed);
        Assert.Matches("Broken (opens from HOME|closes, Note goes), Broken ends", TakeRecorded());
        Assert.Equal("Home.", TavroTelemetry.GetFullContext());
        AssertUsable();
    }

    [Fact]
    public void AViewThatFailsAgainWhenTheOneBeforeItLeadsBackToItEndsTheGame()
    {
        Go("HOME", "RUIN");
        Assert.Null(Application.Failure);
        Go("HOME", "RUIN");
        Assert.Equal("The game cannot go on: ruined", Application.Failure);
    }

    [Fact]
    public void TheBackButtonAsksHandlersThenTheQuitDialogThenTheView()
    {
        var dialog = new QuitDialog();
        Flow.AppQuitConfirmationDialog = dialog;
        Flow.SetBackButton(BackButton.Create());
        Go("HOME");
        Back();
        Assert.Equal(1, dialog.Shown);

        var handled = 0;
        Flow.BackButtonReleased += () => handled++;
        Back();
        Assert.Equal((1, 1), (dialog.Shown, handled));
        Flow.ClearBackButtonAction();

        Flow.TriggerAction("LIST");
        KeyDown(Key.Escape);
        Frame();
        KeyUp(Key.Escape);
        Frames(6);
        Assert.Equal(" < LIST", Stack);
        Back();
        Assert.Equal(" < HOME", Stack);
        Assert.Equal(1, dialog.Shown);
    }

    [Fact]
    public void AProgramThatBeginsWithAScreenGoesOnFromIt()
    {
        Scenes.Load("List");
        Flow.LaunchFromScene(Scenes.Active, useLoading: true);
        Frames(6);
        Assert.Equal(" < LIST", Stack);
        Assert.Equal(["List"], Scenes.All.Select(static scene => scene.Name));
    }

    [Fact]
    public void AProgramThatBeginsWithAnActionKeepsTheSceneOfItsServices()
    {
        const string Path = "Tests/Flow";
        Scenes.Load("Empty");
        Resources.Register(
            Path,
            static () =>
                new TextAsset(
                    """
                    <flow>
                      <view key="HOME" name="Home" />
                      <view key="NOTE" name="Note" />
                      <action key="NOTE" view="NOTE" popup="true" />
                    </flow>
                    """
                )
        );
        Flow.LaunchWithAction(Path, "HOME", false, true, null, "NOTE", null);
        Resources.Withdraw(Path);
        Frames(12);
        Assert.Equal("HOME < NOTE", Stack);
        Assert.Equal(["Empty", "Home", "Note"], Scenes.All.Select(static scene => scene.Name));
    }

    /// <summary>The dialog that is open tries to lead elsewhere when it is unloaded.</summary>
    [Fact]
    public void AProgramMayBeLaunchedAnewAtAnyMomentOfAChange()
    {
        Scenes.Register("Note", static () => new DialogScene());
        Flow.LoadingScreenTemplate = new SceneObject("Loading").AddComponent<SlowLoadingScreen>();
        Resources.Register("Tests/Flow", static () => new TextAsset(Graph));
        (Recorder.FailsIn, Recorder.IsEndingAnyway) = ("closesLater", true);
        var dialog = new DialogBuilder();
        dialog.Closed += () => Flow.TriggerAction("LIST");
        var wrong = new List<string>();
        for (var frame = 0; frame < 14; frame++)
        {
            Go("HOME", "BROKEN_NOTE");
            Flow.TriggerAction("NOTE_INSTEAD", dialog.CreateFlowParameters());
            Frames(frame);
            var displayed = 0;
            Flow.LaunchWithAction("Tests/Flow", "HOME", false, true, () => displayed++, "HINT", null);
            Frames(20);
            if ((Stack, displayed, Flow.IsBusy, FlowManager.IsTouchInputEnabled()) != ("HOME < HINT", 1, false, true))
            {
                wrong.Add($"{frame}: {Stack}, displayed {displayed} times");
            }
        }

        Resources.Withdraw("Tests/Flow");
        Assert.Empty(wrong);
    }

    [Fact]
    public void AChangeEndsAlthoughTheGraphIsReadMeanwhile()
    {
        Resources.Register("Tests/Flow", static () => new TextAsset(Graph));
        for (var frame = 0; frame < 5; frame++)
        {
            Go("HOME");
            Flow.TriggerAction("LIST");
            Frames(frame);
            Flow.Initialize("Tests/Flow", null, null);
            Frames(6);
            Assert.Equal(" < LIST", Stack);
            AssertUsable();
        }

        Resources.Withdraw("Tests/Flow");
    }

    [Fact]
    public void ALaunchStaysAlthoughAnotherViewHasJustFailed()
    {
        Flow.LoadingScreenTemplate = new SceneObject("Loading").AddComponent<SlowLoadingScreen>();
        Go("HOME");
        Flow.TriggerAction("RUIN_LOADING");
        while (Flow.CurrentView != null || !Flow.LoadingScreen!.IsBusy)
        {
            Frame();
        }

        Flow.Launch(null, null, "HINT", useLoading: false);
        Frames(12);
        Assert.Equal(" < HINT", Stack);
        AssertUsable();
    }

    [Fact]
    public void TheCallbackOfALaunchMayLaunchAnew()
    {
        Resources.Register("Tests/Flow", static () => new TextAsset(Graph));
        Launch("LIST", () => Launch("HOME", null));
        Frames(12);
        Resources.Withdraw("Tests/Flow");
        Assert.Equal("HOME < HINT", Stack);

        void Launch(string view, FlowManager.OnViewDisplayed? then) =>
            Flow.LaunchWithAction("Tests/Flow", view, false, true, then, "HINT", null);
    }

    [Fact]
    public void AListenerOfAClosedDialogMayLeadElsewhere()
    {
        Scenes.Register("Note", static () => new DialogScene());
        Go("HOME");
        var dialog = new DialogBuilder { FlowAction = "NOTE" };
        dialog.Closed += () => Flow.TriggerAction("LIST");
        dialog.ShowDialog();
        Frames(6);
        DialogBuilder.CloseDialog();
        Frames(6);
        Assert.Equal(" < LIST", Stack);
        AssertUsable();
    }

    [Fact]
    public void ADialogIsClosedAlthoughAPartOfItThrows()
    {
        Scenes.Register("Note", static () => new DialogScene());
        Go("HOME");
        var dialog = new DialogBuilder { FlowAction = "NOTE" };
        var closed = 0;
        dialog.Closed += () => closed++;
        dialog.ShowDialog();
        Frames(6);
        Flow.CurrentView!.AddComponent<Clinger>();
        Flow.CurrentView.InitViewComponents();
        DialogBuilder.CloseDialog();
        Frames(6);
        Assert.Equal((1, " < HOME"), (closed, Stack));
        AssertUsable();
    }

    private static void Back()
    {
        KeyDown(Key.Escape);
        Frame();
        KeyUp(Key.Escape);
        Frames(6);
    }

    private void AssertUsable()
    {
        Assert.False(Flow.IsBusy);
        Assert.True(FlowManager.IsTouchInputEnabled());
        Assert.NotNull(Flow.CurrentViewNode);
    }

    private sealed class Refusal : ViewComponent
    {
        public override bool OnTriggerAction(string action, Dictionary<string, object?>? parameters) => false;
    }

    private sealed class Clinger : ViewComponent
    {
        public override void OnViewClosed() => throw new InvalidOperationException();
    }

    /// <summary>Reacts when one timed event ends.</summary>
    private sealed class EndHandler(string eventName, Action react) : ITimedEventHandler
    {
        public void OnTimedEventStarted(string name, IDictionary<string, string>? parameters, bool isWhitelisted) { }

        public void OnTimedEventEnded(string name, IDictionary<string, string>? parameters, bool isWhitelisted)
        {
            if (name == eventName)
            {
                react();
            }
        }
    }

    private sealed class DreamerScene : SceneRecipe
    {
        protected override void Build() => new SceneObject("Home", typeof(Dreamer));
    }

    /// <summary>Takes some frames to gain the focus.</summary>
    private sealed class Dreamer : View
    {
        protected override void StartFocusGainingSequence() => DelayCall.BySeconds(0.2f, OnFocusGain);
    }

    private sealed class CurtainScene : SceneRecipe
    {
        protected override void Build() => new SceneObject("Hint", typeof(Curtain));
    }

    /// <summary>Never finishes opening.</summary>
    private sealed class Curtain : View
    {
        protected override void StartOpeningSequence() { }
    }

    private sealed class ClutcherScene : SceneRecipe
    {
        protected override void Build() => new SceneObject("Note", typeof(Clutcher));
    }

    /// <summary>Never finishes closing.</summary>
    private sealed class Clutcher : View
    {
        protected override void StartClosingSequence() { }
    }

    private sealed class BuildingScene : SceneRecipe
    {
        protected override void Build() => new SceneObject("List", typeof(Recorder), typeof(Builder));
    }

    private sealed class Builder : ViewComponent
    {
        public override void OnViewLoaded(Dictionary<string, object?>? parameters)
        {
            base.OnViewLoaded(parameters);
            AddComponent<Refusal>();
            CurrentView!.InitViewComponents();
        }
    }

    /// <summary>A loading screen that takes some frames to hide.</summary>
    private sealed class SlowLoadingScreen : LoadingScreen
    {
        protected override void StartHideSequence() => DelayCall.BySeconds(0.3f, OnHidden);
    }

    private sealed class DialogScene : SceneRecipe
    {
        protected override void Build() => new SceneObject("Note", typeof(DialogPromptView));
    }

    private sealed class GuideScene : SceneRecipe
    {
        protected override void Build()
        {
            new SceneObject("Note").AddComponent<AnsweredGuide>(static guide =>
                (guide.TopText, guide.BottomText, guide.LeftText, guide.RightText) = (Box(), Box(), Box(), Box())
            );

            static BoxCollider Box() => new SceneObject("Text").AddComponent<BoxCollider>();
        }
    }

    /// <summary>A guide whose answer comes a frame after it has loaded.</summary>
    private sealed class AnsweredGuide : PermissionsGuide
    {
        public override void OnViewLoaded(Dictionary<string, object?>? parameters)
        {
            base.OnViewLoaded(parameters);
            DelayCall.ByOneFrame(OnPermissionsComplete);
        }
    }

    private sealed class QuitDialog : IConfirmationDialog
    {
        public int Shown { get; private set; }

        public void Show() => Shown++;
    }

    private sealed class GreetingScene(string action) : SceneRecipe
    {
        protected override void Build()
        {
            var view = new SceneObject("List", typeof(Recorder));
            view.AddComponent<Greeting>(greeting => greeting.Action = action);
            view.GetComponent<Recorder>()!.InitViewComponents();
        }
    }

    private sealed class Greeting : ViewComponent
    {
        public string Action { get; set; } = "";

        public override void OnViewLoaded(Dictionary<string, object?>? parameters)
        {
            base.OnViewLoaded(parameters);
            FlowManager.Instance.TriggerAction(Action);
        }
    }
}
