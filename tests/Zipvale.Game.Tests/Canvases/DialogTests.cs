using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Canvases;

public sealed class DialogTests : PlayTest
{
    private const string Dialog = "DIALOG_PROMPT";
    private const string Title = "MAIN_MENU";

    private readonly List<string> _heard = [];

    private static DialogPromptView View => (DialogPromptView)Flow.CurrentView!;

    [Theory]
    [InlineData("Confirm", 1)]
    [InlineData("Cancel", 0)]
    [InlineData("Close", 0)]
    public void EscapeOnTheTitleAsksBeforeTheGameGoesToTheBackground(string button, int expected)
    {
        OpenTitle();
        // Not earlier, because this activity has no pen, which the game binds when it starts.
        AnswerFor("com.tavro.engine.Player", typeof(Player));
        Player.currentActivity.Moves = 0;
        Press(Key.Escape);
        WaitForView(Dialog);
        Tap("Panel/" + button);
        WaitForView(Title);
        Assert.Equal(0, Player.currentActivity.Moves);

        Time.Scale = 0;
        Play(0.6f);
        Assert.Equal(expected, Player.currentActivity.Moves);
        Assert.Empty(Errors);
    }

    [Fact]
    public void NothingUnderADialogAnswersUntilItHasClosed()
    {
        OpenTitle();
        var play = ScreenPointOf(Find("OnePlayer")!);
        Show(
            new DialogBuilder
            {
                MessageText = "Wait",
                IsBackgroundButtonEnabled = false,
                IsOverlayEnabled = false,
            }
        );
        Assert.Null(Find("DialogPrompt/Buttons"));
        Tap(play);
        Play(2);
        Assert.Equal(Dialog, CurrentViewKey);

        Press(Key.Escape);
        WaitForView(Title);
        Play(2.5f);
        Tap(play);
        WaitForView("PLAYER_SELECTION", 5);
    }

    [Fact]
    public void OnlyTheCrossClosesAndEveryHandlerIsCalledOnce()
    {
        OpenTitle();
        var dialog = new DialogBuilder { MessageText = "one\\ntwo", CancelButtonText = "No" };
        dialog.Confirmed += Hear("confirmed");
        dialog.Opened += Hear("opened");
        dialog.Closed += Hear("closed");
        dialog.CloseButtonReleased += Hear("cross");
        dialog.AddButton("Later", Hear("later"));
        dialog.AddButton("Later", Hear("twice"));
        Show(dialog);
        dialog.Cancelled += Hear("cancelled");
        Assert.Equal("one\ntwo", View.MessageText!.Value);
        Assert.NotNull(Find("Confirm/Icon"));

        // The first arrow key moves the focus mark to "cancel".
        foreach (
            var key in new[]
            {
                Key.Down,
                Key.Enter,
                Key.Down,
                Key.Space,
                Key.Down,
                Key.Enter,
                Key.Up,
                Key.Up,
                Key.Up,
                Key.Enter,
            }
        )
        {
            Press(key);
        }

        WaitForView(Title);
        Assert.Equal(["opened", "cancelled", "confirmed", "later", "cross", "closed"], _heard);
    }

    [Fact]
    public void TheKeysReachWhatWasAddedBetweenTheButtonsAndTheCross()
    {
        OpenTitle();
        var dialog = new DialogBuilder { MessageText = "Which one?", ConfirmButtonText = "Go" };
        foreach (var name in new[] { "One", "Two" })
        {
            var choice = new SceneObject(name, typeof(RectTransform), typeof(CanvasImage), typeof(TUIToggle));
            choice.AddComponent<LayoutElement>(static size => size.PreferredHeight = 80);
            dialog.AddContent((RectTransform)choice.Transform);
        }

        Show(dialog);
        var way = new List<string>();
        foreach (var key in new[] { Key.Up, Key.Up, Key.Up, Key.Up, Key.Down, Key.Down, Key.Down })
        {
            Press(key);
            way.Add(EventSystem.Current!.Selected!.Name);
        }

        Assert.Equal(["Confirm", "Two", "One", "Close", "One", "Two", "Confirm"], way);
    }

    [Theory]
    [InlineData("QUIT_CONFIRMATION_MESSAGE", true)]
    [InlineData("Hello", false)]
    public void AMessageBoxClosesUnlessConfirmingDoesSomethingElse(string message, bool isLocalized)
    {
        OpenTitle();
        GenericFunctions.ShowMessageBox(message, isLocalized, isCloseButtonActive: false);
        WaitForView(Dialog);
        Play(0.2f);
        Assert.Equal("OK", Find("Panel/Confirm")!.GetComponentInChildren<TUIText>()!.Value);
        Assert.Null(Find("Panel/Close"));
        Tap("Panel/Confirm");
        WaitForView(Title);

        GenericFunctions.ShowMessageBox(message, isLocalized, isCloseButtonActive: true, Hear("confirmed"));
        WaitForView(Dialog);
        Play(0.5f);
        Tap("Panel/Confirm");
        Assert.Equal(["confirmed"], _heard);
        Tap("Panel/Close");
        WaitForView(Title);
    }

    [Fact]
    public void EveryFormOfAMessageBoxHasItsButtons()
    {
        OpenTitle();
        GenericFunctions.ShowMessageBox("Hello", Hear("confirmed"), "Go");
        Answer("Confirm", Dialog);
        foreach (var action in new[] { "GO_TO_DIALOG_PROMPT", "GO_TO_YES_NO_DIALOG_PROMPT" })
        {
            GenericFunctions.ShowYesNoMessageBox("Really?", action, new() { ["CANCELLED_ACTION"] = Hear("cancelled") });
            Answer("Cancel", action["GO_TO_".Length..]);
        }

        Assert.Equal(["confirmed", "cancelled", "cancelled"], _heard);

        void Answer(string button, string view)
        {
            WaitForView(view);
            Play(0.2f);
            Tap("Panel/" + button);
            Play(0.5f);
            Tap("Panel/Close");
            WaitForView(Title);
        }
    }

    [Theory]
    [InlineData("GO_TO_PLAYER_SELECTION", "PLAYER_SELECTION")]
    [InlineData("GO_TO_DIALOG_PROMPT", Dialog)]
    public void ADialogWhoseButtonLeadsElsewhereClosesOnce(string action, string view)
    {
        OpenTitle();
        var first = new DialogBuilder { MessageText = "First" };
        first.Confirmed += new DialogBuilder { MessageText = "Second", FlowAction = action }.ShowDialog;
        first.Closed += Hear("closed");
        Show(first);
        Tap("Panel/Confirm");
        WaitUntil(() => _heard.Count > 0 && !Flow.IsBusy);
        Assert.Equal(view, CurrentViewKey);
        Assert.NotEqual("First", (Flow.CurrentView as DialogPromptView)?.MessageText!.Value);
        Flow.TriggerAction("GO_TO_MAIN_MENU");
        WaitForView(Title);
        Assert.Equal(["closed"], _heard);
    }

    [Fact]
    public void OneDialogMayFollowAnother()
    {
        OpenTitle();
        var first = new DialogBuilder { MessageText = "First" };
        first.Closed += () => NetworkReachabilityDialog.ShowNetworkUnreachable(Hear("gone"));
        Show(first);
        Tap("Panel/Close");
        WaitUntil(() => Find("Panel/Confirm") != null && !Flow.IsBusy);
        Play(0.2f);
        Tap("Panel/Confirm");
        WaitForView(Title);
        Play(0.2f);

        Assert.Equal(["gone"], _heard);
        Assert.StartsWith("DefaultEventSystem", Assert.Single(EventSystem.All).Name);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(true, Title)]
    [InlineData(false, Dialog)]
    public void ACoveredDialogIsDeafAndMayCloseWhenItComesBack(bool closes, string expected)
    {
        OpenTitle();
        var below = new DialogBuilder { MessageText = "Below" };
        below.Confirmed += Hear("below");
        Show(below);
        View._shouldCloseOnFocusGain = closes;
        var confirm = ScreenPointOf(Find("Panel/Confirm")!);
        Show(
            new DialogBuilder { MessageText = "Above", FlowAction = "GO_TO_YES_NO_DIALOG_PROMPT" },
            "YES_NO_DIALOG_PROMPT"
        );
        Tap(confirm);
        Press(Key.Escape);
        Play(0.5f);
        Assert.Equal(expected, CurrentViewKey);
        Assert.Empty(_heard);

        if (!closes)
        {
            Tap(confirm);
            Assert.Equal(["below"], _heard);
        }
    }

    [Fact]
    public void ADialogThatNeedsTheInternetFollowsIt()
    {
        OpenTitle();
        var internet = TavroInternetReachability.Instance;
        internet.InternetIsReachableCallback("true");
        Show(
            new DialogBuilder
            {
                MessageText = "Rate",
                ConfirmButtonText = "Go",
                IsInternetEnabled = true,
            }
        );
        internet.InternetIsReachableCallback("false");
        Assert.EndsWith("connection.\n\nRate", View.MessageText!.Value);
        Assert.Equal((false, 1.25f), (View._confirmButton!.Interactable, View._closeButton!.Transform.LocalScale.X));

        internet.InternetIsReachableCallback("true");
        Assert.Equal(("Rate", true), (View.MessageText.Value, View._confirmButton.Interactable));
    }

    [Fact]
    public void OddParametersAreConvertedOrWarnedOf()
    {
        OpenTitle();
        // The text size applies only on phones, and the hardware service treats a window as a tablet.
        CoreServices.Set<IHardwareService>(null);
        var dialog = new DialogBuilder
        {
            MessageText = "Odd",
            TextSizeOverride = 27,
            ContentFontStyle = "Bold",
        };
        dialog.FlowParameters["STYLE"] = "UI/Styles/None";
        dialog.FlowParameters["CANVAS_RENDER_MODE"] = "Sideways";
        dialog.FlowParameters["IS_CANCEL_BUTTON_ENABLED"] = "true";
        Show(dialog);

        Assert.Equal((27, FontStyle.Bold), (View.MessageText!.Generated.FontSize, View.MessageText.FontStyle));
        Assert.Same(TUIStyle.Instance!.Style, View.Style);
        Assert.NotNull(Find("Panel/Cancel"));
        Assert.Contains(Logged, static line => line.EndsWith("Failed to load TUIResource: \"UI/Styles/None\"."));
        Assert.Empty(Errors);
    }

    [Fact]
    public void ADialogTakesTheColoursOfARequestedStyle()
    {
        OpenTitle();
        var style = DataAsset.Create<TUIStyleResource>(static style =>
            (style.PrimaryColor, style.NeutralColor) = (Color.FromHex("FFD21F"), Color.FromHex("1E1E2A"))
        );
        style.GenerateColorSchemeFromPrimaryColor();
        var usual = ColoursWith(null);
        Assert.Equal((style.TextColor, style.ButtonColors.Normal), ColoursWith(style));
        Assert.Equal(usual, ColoursWith(TUIStyle.Instance!.Style));

        (Color32 Text, Color Button) ColoursWith(TUIStyleResource? requested)
        {
            Show(
                new DialogBuilder
                {
                    MessageText = "Hello",
                    ConfirmButtonText = "Go",
                    Style = requested,
                }
            );
            return (View.MessageText!.Color, View._confirmButton!.BackgroundColors.Normal);
        }
    }

    [Theory]
    [InlineData(1024)]
    [InlineData(1365)]
    [InlineData(1792)]
    public void NoTextIsCutInAnyLanguage(int width)
    {
        Screen.Resize(width, 768);
        OpenTitle();
        var localization = CoreServices.Get<ILocalizationService>()!;
        foreach (var locale in localization.SupportedLocales!)
        {
            localization.Locale = locale;
            Check(new AppQuitConfirmationDialog().Show);
            Check(static () => NetworkReachabilityDialog.ShowNetworkUnreachable(null));
            var page = string.Join('\n', Enumerable.Repeat(localization.GetText("NO_INTERNET2_POPUP_MSG_2", null), 20));
            Check(
                new DialogBuilder
                {
                    TitleText = localization.GetText("SETTINGS_PRIVACY_POLICY_BUTTON", null),
                    ScrollMessageText = page,
                }.ShowDialog
            );
        }

        void Check(Action show)
        {
            show();
            WaitForView(Dialog);
            Play(0.2f);
            var panel = ((RectTransform)Find("DialogPrompt/Panel")!.Transform).RectIn(null);
            Assert.True(panel.Height <= 660.1f && panel.Width < width);
            foreach (var text in View.SceneObject.GetComponentsInChildren<TUIText>())
            {
                var (room, taken) = (((RectTransform)text.Transform.Parent!).Size, text.Generated.Area.Size);
                Assert.False(text.Generated.IsCut || taken.X > room.X + 0.1f || taken.Y > room.Y + 0.1f, text.Value);
            }

            DialogBuilder.CloseDialog();
            WaitForView(Title);
        }
    }

    private void OpenTitle()
    {
        StartGame(QualityTier.Low);
        WaitForView(Title);
        Play(2.5f);
    }

    private void Show(DialogBuilder dialog, string view = Dialog)
    {
        dialog.ShowDialog();
        WaitForView(view);
        Play(0.2f);
    }

    private Action Hear(string what) => () => _heard.Add(what);

    private static class Player
    {
        public static readonly Activity currentActivity = new();
    }

    private sealed class Activity
    {
        public int Moves { get; set; }

        public bool moveTaskToBack(bool nonRoot) => ++Moves > 0;
    }
}
