/*
 * Plays age gates from opening to verdict and checks the result, the view that follows and the
 * state left behind. Most tests open a gate through a showcase button or an AgeGateBuilder, answer
 * by keypad, keyboard, list or picture, and then wait for the main menu. Others cover what a gate
 * guards: the legal notice, web pages, links and the store. Handlers on Closed must be attached
 * before the gate is shown, and a reachable internet is reported before a page, link or store is
 * tried.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.GrownUps;

public sealed class GateTests : GateTest
{
    [Theory]
    [InlineData("Sequence")]
    [InlineData("Multiplication")]
    [InlineData("AccessCode")]
    [InlineData("Sprites")]
    [InlineData("BirthYear")]
    [InlineData("Shape")]
    [InlineData("ShapeImage")]
    [InlineData("ExitGate")]
    [InlineData("ExitShapeImage")]
    [InlineData("YearDropdownGate")]
    public void TheRightAnswerPasses(string kind)
    {
        OpenShowcase(kind, "AGE_GATE");
        Assert.Null(Find("Answer"));
        // The way to answer follows from the challenge itself, so a new kind of gate needs a case
        // here unless it is answered by tapping a picture.
        switch (Gate.Challenge)
        {
            case TypedChallenge:
                PassGate();
                break;
            case BirthYearChallenge:
                // Who types quickly presses two keys within a frame.
                KeyDown(Key.Digit1);
                // The 1 is still held down when the 9 arrives. Both must count, in this order, for
                // the digits to make 1980.
                Press(Key.Digit9);
                KeyUp(Key.Digit1);
                Array.ForEach([Key.Digit8, Key.Digit0], Press);
                break;
            case DropdownChallenge:
                Gate._dropdown!.Value = 18;
                Tap("List/Confirm");
                break;
            default:
                TapRightPicture();
                break;
        }

        WaitForView("MAIN_MENU", 2);
        Assert.Equal($"{kind}: Success", TextOf("News"));
        // A gate turns multi-touch off while it is open, so it has to be on again once the gate
        // has gone.
        Assert.True(Input.IsMultiTouchEnabled);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheListOfYearsTakesNoAttemptWhileAMessageShowsOrAfterTheVerdict()
    {
        OpenShowcase("YearDropdownGate", "AGE_GATE");
        // The first tap of a round is the attempt. The second follows at once with another value
        // and must not count: in the first round a message still shows, in the second the verdict
        // has been given.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            Tap("List/Confirm");
            Gate._dropdown!.Value = 40;
            Tap("List/Confirm");
            Play(1.2f);
        }

        WaitForView("MAIN_MENU", 2);
        Assert.Equal("YearDropdownGate: Failed", TextOf("News"));
    }

    [Fact]
    public void AGateWithoutItsOptionsAsksForNumbers()
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        AgeGateChallengeResult? result = null;
        // The list of years needs an 'AgeRange' parameter, which is left out here. The gate must
        // report one error and fall back to a question with a typed answer, as PassGate could not
        // answer it otherwise.
        var gate = new AgeGateBuilder { ChallengeType = AgeGateChallengeType.YearDropdownGate };
        gate.Closed += closed => result = closed;

        gate.ShowAgeGate();
        PassGate();
        WaitForView("MAIN_MENU", 2);

        Assert.Equal(AgeGateChallengeResult.Success, result);
        Assert.Contains("No 'AgeRange' parameter", Assert.Single(Errors));
    }

    [Theory]
    [InlineData("34", AgeGateChallengeResult.Success)]
    [InlineData("12", AgeGateChallengeResult.Failed)]
    public void AnAgeTypedOnAKeypadWithoutAnOkButtonCounts(string age, AgeGateChallengeResult expected)
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        Scenes.Register("AgeInYears", static () => new AgeInYearsScene());
        // The extra view borrows the actions of the ordinary gate, so that it can be left in the
        // same ways. Scene, view and flow action must be registered before the builder names the
        // action.
        Flow.Views["AGE_IN_YEARS"] = new ViewNode("AGE_IN_YEARS", "AgeInYears", null, false, "", false);
        Flow.Views["AGE_IN_YEARS"].Actions.AddRange(Flow.Views["AGE_GATE"].Actions, overwrite: true);
        Flow.FlowActions["AGE_IN_YEARS"] = new ActionNode(
            "AGE_IN_YEARS",
            "AGE_IN_YEARS",
            loading: false,
            popup: true,
            reload: false,
            reposition: true,
            overlay: false,
            unstackAllPopup: false,
            unstackPreviousPopup: false,
            queue: false
        );
        AgeGateChallengeResult? result = null;
        var gate = new AgeGateBuilder { FlowAction = "AGE_IN_YEARS" };
        gate.Closed += closed => result = closed;

        gate.ShowAgeGate();
        WaitForView("AGE_IN_YEARS");
        // The keypad has no button to confirm with, so the second digit itself must bring the
        // verdict: 34 passes and 12 fails.
        foreach (var digit in age)
        {
            Press(Enum.Parse<Key>($"Digit{digit}"));
        }

        WaitForView("MAIN_MENU", 2);
        Assert.Equal(expected, result);
        Assert.Empty(Errors);
    }

    [Fact]
    public void ARightAnswerPassesAlthoughTheObserverFails()
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        AgeGateChallengeResult? result = null;
        // The observer throws from all three of its callbacks. The answer must still be judged,
        // and Closed must still be raised with Success.
        var gate = new AgeGateBuilder { ChallengeObserver = new FailingObserver() };
        gate.Closed += closed => result = closed;

        gate.ShowAgeGate();
        PassGate();
        WaitForView("MAIN_MENU", 2);
        Assert.Equal(AgeGateChallengeResult.Success, result);
    }

    [Fact]
    public void AnExitGateThatKnowsNoneOfTheServersPicturesUsesItsOwn()
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        // "BALLOON" is no picture the gate knows. Without a fallback there would be no picture
        // that fits the question, and TapRightPicture would fail.
        AgeGateInitializer.Configuration!.LoadFromJsonString("""{"ExitGateImages": ["BALLOON"]}""");
        AgeGateChallengeResult? result = null;
        var gate = new AgeGateBuilder { ChallengeType = AgeGateChallengeType.ExitShapeImage };
        gate.Closed += closed => result = closed;
        gate.ShowAgeGate();
        WaitForView("AGE_GATE");
        Play(0.5f);
        TapRightPicture();
        WaitForView("MAIN_MENU", 2);
        Assert.Equal(AgeGateChallengeResult.Success, result);
    }

    [Fact]
    public void AChildsYearOfBirthDoesNotPass()
    {
        OpenShowcase("BirthYear", "AGE_GATE");
        // With the clock in 2030 this types 2025, a complete year that makes the player too young,
        // and the gate stays open.
        foreach (var digit in $"{Time.LocalNow.Year - 5}")
        {
            Press(Enum.Parse<Key>($"Digit{digit}"));
        }

        Play(2);
        Assert.Equal("AGE_GATE", CurrentViewKey);
    }

    [Theory]
    [InlineData(AgeGateChallengeType.Age, "30", AgeGateChallengeResult.Success)]
    [InlineData(AgeGateChallengeType.Age, "200", AgeGateChallengeResult.Failed)]
    [InlineData(AgeGateChallengeType.CustomMixedAudienceGate, "30", AgeGateChallengeResult.Success)]
    public void TheFirstAgeThatIsConfirmedCounts(AgeGateChallengeType kind, string age, AgeGateChallengeResult result)
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        // A list rather than a single variable, so that a second Closed event would be noticed.
        List<AgeGateChallengeResult> results = [];
        var gate = new AgeGateBuilder { ChallengeType = kind, FlowAction = "GO_TO_MIXED_AUDIENCE_AGE_GATE" };
        gate.Closed += results.Add;
        gate.ShowAgeGate();
        WaitForView("MIXED_AUDIENCE_AGE_GATE");
        Play(0.5f);
        Type(age);
        Tap("Numbers/Check");
        // The 7 is confirmed after the first age has been taken. It must neither raise Closed
        // again nor replace the stored year of birth.
        Tap("Numbers/Erase");
        Type("7");
        Tap("Numbers/Check");
        WaitForView("MAIN_MENU", 2);
        Assert.Equal([result], results);
        // An age of 30 in the year 2030 is stored as 2000. After a failure the load returns its
        // default of 0.
        Assert.Equal(
            result == AgeGateChallengeResult.Success ? Time.LocalNow.Year - 30 : 0,
            SaveManager.Instance.Load("BIRTHYEAR", 0)
        );
    }

    [Fact]
    public void TheGateForAllAgesTakesEveryDigitOfAnotherQuestion()
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        // The builder names no kind, so this default decides the question, although the flow
        // action opens the screen meant for ages.
        AgeGateInitializer.Configuration!.LoadFromJsonString("""{"DefaultAgeGateChallengeType": "Sequence"}""");
        AgeGateChallengeResult? result = null;
        var gate = new AgeGateBuilder { FlowAction = "GO_TO_MIXED_AUDIENCE_AGE_GATE" };
        gate.Closed += closed => result = closed;
        gate.ShowAgeGate();
        WaitForView("MIXED_AUDIENCE_AGE_GATE");
        Play(0.5f);
        var answer = ((IAnswerableChallenge)Gate.Challenge!).Answer;
        // The slices overlap by one digit. For the answer 1234 this types 123, erases the 3 and
        // types 34, which shows that erasing works and that no digit is refused. The answer must
        // be longer than three digits, or it would be complete before the erasing.
        Type(answer[..3]);
        Press(Key.Backspace);
        Type(answer[2..]);
        WaitForView("MAIN_MENU", 2);
        Assert.Equal(AgeGateChallengeResult.Success, result);
    }

    [Fact]
    public void TheLegalGateIsLeftOnlyByItsAnswerAndTheNoticeOnlyByItsButton()
    {
        OpenShowcase("Notice", "AGE_GATE");
        // Neither a tap near the corner of the screen, nor the CLOSE action, nor three wrong
        // answers may end this gate.
        Tap(new Vector2(5, 5));
        Flow.TriggerAction("CLOSE");
        for (var attempt = 0; attempt < 3; attempt++)
        {
            TypeWrongAnswer();
            Play(1.1f);
        }

        // The gate finishes while the quit dialog covers it.
        PassGate();
        Press(Key.Escape);
        WaitForView("DIALOG_PROMPT");
        // Long enough for the gate to finish behind the dialog. Once the dialog is cancelled, the
        // notice must still follow.
        Play(1.5f);
        Tap("Panel/Cancel");
        WaitForView("LEGAL_PROMPT", 2);
        // The view node is shared with ordinary gates, so the flag must be off again after the
        // legal gate. Otherwise Escape would not simply close the gate that is opened next.
        Assert.False(Flow.Views["AGE_GATE"].ExitsOnBack);

        // Escape must leave the notice where it is. An ordinary gate opened on top and then
        // dismissed must lead back to it, with the notice still due.
        Press(Key.Escape);
        new AgeGateBuilder().ShowAgeGate();
        WaitForView("AGE_GATE", 2);
        Press(Key.Escape);
        Play(1);
        Assert.Equal("LEGAL_PROMPT", CurrentViewKey);
        Assert.True(LegalView.IsNoticeDue);

        Tap("Panel/Confirm");
        WaitForView("MAIN_MENU", 2);
        Assert.False(LegalView.IsNoticeDue);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ANoticeThatArrivesWhileAnotherIsOpenIsStillDue(bool isModern)
    {
        OpenShowcase(isModern ? "Notice" : "PlainNotice", isModern ? "AGE_GATE" : "LEGAL_PROMPT");
        // The modern notice comes after a gate, while the plain one opens directly.
        if (isModern)
        {
            PassGate();
            WaitForView("LEGAL_PROMPT", 2);
        }

        // A document with another notice arrives while the first is still on screen. Confirming
        // then answers only the notice that was being shown, so the new one must remain due.
        LegalRequirementsManager.Configuration!.LoadFromJsonString(
            $$"""
            {
                "Enabled": true,
                "UseNewPopup": {{(isModern ? "true" : "false")}},
                "MessageKey": "RESET_ALL_CONFIRM_MSG",
                "Update": {"NoticeDate": "01/31/2020"}
            }
            """
        );
        Play(0.5f);
        Tap("Panel/Confirm");
        WaitForView("MAIN_MENU", 2);
        Assert.True(LegalView.IsNoticeDue);
    }

    [Theory]
    [InlineData("Shape")]
    [InlineData("BirthYear")]
    public void TheLegalGateAsksItsQuestionWhateverItsKind(string kind)
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        AgeGateInitializer.Configuration!.LoadFromJsonString($$"""{"DefaultAgeGateChallengeType": "{{kind}}"}""");
        Play(0.1f);
        Tap("OpenNotice");
        WaitForView("AGE_GATE");
        // The legal gate shows its own message, so the question has to be part of that text, or
        // the parent would not know what to answer.
        Assert.Contains(Gate.Challenge!.Title!, Gate.Labels!.DetailedMessage);
    }

    [Fact]
    public void TwoGatesThatGoTogetherRestoreMultiTouch()
    {
        OpenShowcase("Sequence", "AGE_GATE");
        // Multi-touch is already off when the second gate opens. A gate that merely put back the
        // state it had found could leave it off after both are closed by one action.
        new AgeGateBuilder { FlowAction = "GO_TO_MIXED_AUDIENCE_AGE_GATE" }.ShowAgeGate();
        WaitForView("MIXED_AUDIENCE_AGE_GATE");
        Assert.False(Input.IsMultiTouchEnabled);
        Flow.TriggerAction("GO_TO_MAIN_MENU");
        WaitForView("MAIN_MENU");
        Assert.True(Input.IsMultiTouchEnabled);
    }

    [Fact]
    public void APageOpensOnlyAfterAGateAndTheNoticeTakesTouchesAfterIt()
    {
        OpenShowcase("PlainNotice", "LEGAL_PROMPT");
        TavroInternetReachability.Instance.InternetIsReachableCallback("true");
        // The second round proves that the notice takes touches again after a page has been
        // closed.
        for (var round = 0; round < 2; round++)
        {
            Tap("SETTINGS_PRIVACY_POLICY_BUTTON");
            PassGate();
            // Checked in the moment after the last digit: the page must wait until the gate is
            // done.
            Assert.Null(Find(nameof(PagePanel)));
            WaitUntil(static () => Find(nameof(PagePanel)) != null);
            Play(0.5f);
            Press(Key.Escape);
            Play(0.5f);
            Assert.Equal(("LEGAL_PROMPT", true), (CurrentViewKey, Input.IsMultiTouchEnabled));
        }

        Assert.Empty(Errors);
    }

    [Fact]
    public void TheStoreOpensOnlyAfterAGate()
    {
        OpenShowcase("Rating", "DIALOG_PROMPT");
        TavroInternetReachability.Instance.InternetIsReachableCallback("true");
        var opened = new List<string>();
        // Replaces the opener before the button is tapped, so that the address is recorded instead
        // of opened. Returning true reports success.
        Browser.Opener = url =>
        {
            opened.Add(url);
            return true;
        };
        Tap("Panel/Confirm");
        PassGate();
        // The right answer alone opens nothing yet. The store follows while the next two seconds
        // play.
        Assert.Empty(opened);
        Play(2);
        Assert.Equal(["https://pretend.invalid/store/apps/details?id=com.tavro.zipvale"], opened);
        Assert.Equal("MAIN_MENU", CurrentViewKey);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheRatingComesOnTheFifthLoopAndOnceASession()
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        TavroInternetReachability.Instance.InternetIsReachableCallback("true");
        // Six calls in a row: the first four are refused, the fifth shows the popup, and the sixth
        // is refused because the session has had its one.
        Assert.Equal(
            [false, false, false, false, true, false],
            Enumerable.Range(0, 6).Select(static _ => RateThisAppManager.Instance.TriggerPopup()).ToArray()
        );
    }

    [Fact]
    public void ALinkInsideTheNoticeOpensAfterAGate()
    {
        OpenShowcase("Notice", "AGE_GATE");
        PassGate();
        WaitForView("LEGAL_PROMPT", 2);
        Play(0.3f);
        TavroInternetReachability.Instance.InternetIsReachableCallback("true");
        var notice = Find("Short/Notice")!;
        var middle = ScreenPointOf(notice);
        // Searches for the link along a line slightly below the middle of the text, in steps of 8
        // pixels from -240 to 232. First throws if no point lies on the link.
        Tap(
            Enumerable
                .Range(-30, 60)
                .Select(step => middle + new Vector2(step * 8, -Screen.Height / 50f))
                .First(point => notice.GetComponent<TUIText>()!.LinkAt(point) == "SETTINGS_PRIVACY_POLICY_BUTTON")
        );
        PassGate();
        // The click is counted when the notice is back, not when the link is tapped or the answer
        // typed.
        Assert.Equal(0, LegalRequirementsManager.TimesLinkWasClicked(LegalPopupConfiguration.LinkTag.PrivacyPolicy));
        WaitForView("LEGAL_PROMPT", 2);
        Assert.Equal(1, LegalRequirementsManager.TimesLinkWasClicked(LegalPopupConfiguration.LinkTag.PrivacyPolicy));
    }

    /// <summary>
    /// Throws a different message from each callback, so that a logged error tells which call it
    /// came from.
    /// </summary>
    private sealed class FailingObserver : IAgeGateChallengeObserver
    {
        public void OnChallengePresented(AgeGate subject) => throw new InvalidOperationException("presented");

        public void OnChallengeAttempted(AgeGate subject, string input) =>
            throw new InvalidOperationException("attempted");

        public void OnChallengeResponseReceived(AgeGate subject, AgeGateChallengeResponse response) =>
            throw new InvalidOperationException("judged");
    }

    /// <summary>
    /// Builds the smallest screen for typing an age: ten buttons with the IDs 0 to 9 in order,
    /// without one to confirm or erase.
    /// </summary>
    private sealed class AgeInYearsScene : SceneRecipe
    {
        protected override void Build() =>
            new SceneObject("AgeInYears").AddComponent<YearsAgeOldGateView>(static view =>
                view.NumberPadButtons = [
                    .. Enumerable
                        .Range(0, 10)
                        .Select(static digit =>
                            new SceneObject("Key").AddComponent<UIButton>(key => key.UIButtonID = digit)
                        ),
                ]
            );
    }
}
