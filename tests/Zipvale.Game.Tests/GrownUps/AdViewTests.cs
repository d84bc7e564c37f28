/*
 * Plays the ways through the advertisement screens between launch and title: the warning with its
 * message and age gate, the intro that waits for an ad, and the ad age gate. The first test starts
 * the whole game and compares the views that PlayToTitle collects, while the others start a
 * showcase that leads to one screen. Configuration is changed while the game runs, so it has to be
 * set before the view that reads it opens. Most tests end by checking that no errors were logged.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Framework.AdvertisementAdConfig;

namespace Zipvale.Game.Tests.GrownUps;

public class AdViewTests : GateTest
{
    /// <summary>Plays up to the title as a parent does, and returns the screens after the legal step.</summary>
    private string PlayToTitle()
    {
        List<string?> seen = [CurrentViewKey];
        while (seen[^1] != "MAIN_MENU")
        {
            // Waits for a key that differs from the last one, and skips the moments without a
            // view, so each step adds one entry.
            WaitUntil(() => CurrentViewKey is { } key && key != seen[^1]);
            seen.Add(CurrentViewKey);
            if (CurrentViewKey == "DIALOG_PROMPT")
            {
                Play(0.5f);
                Tap("Confirm");
            }
            else if (CurrentViewKey == "AGE_GATE")
            {
                PassGate();
            }
        }

        // Except removes the launch views and also repeated keys, so a view that came up twice
        // appears once, at its first place.
        return string.Join(' ', seen.Except(["SPLASH", "INTRO", "VIDEO_PLAYER", "LEGAL"]));
    }

    [Theory]
    [InlineData(false, eWarningViewAction.NONE, "MAIN_MENU")]
    [InlineData(true, eWarningViewAction.NONE, "ADVERTISEMENT_WARNING MAIN_MENU")]
    [InlineData(true, eWarningViewAction.MESSAGE_BOX, "ADVERTISEMENT_WARNING DIALOG_PROMPT MAIN_MENU")]
    [InlineData(true, eWarningViewAction.AGE_GATE, "ADVERTISEMENT_WARNING AGE_GATE MAIN_MENU")]
    [InlineData(
        true,
        eWarningViewAction.AGE_GATE_MESSAGE_BOX,
        "ADVERTISEMENT_WARNING AGE_GATE DIALOG_PROMPT MAIN_MENU"
    )]
    public void OnlyAGameWithAdsPassesTheWarningAndAsksForAnAdAtLaunch(
        bool hasAds,
        eWarningViewAction action,
        string way
    )
    {
        StartGame();
        WaitUntil(static () => CurrentViewKey is not null);
        // The first view is up by now and the warning is still to come, so these settings are in
        // time to shape the way.
        var configuration = AdvertisementHelper.Configuration;
        (configuration.Enabled, configuration.WarningViewAction) = (hasAds, action);
        // The warning view appears even with the action NONE, as the second row expects; the
        // action decides what follows it.
        configuration.AdvertisementWarningEnabled = action != eWarningViewAction.NONE;
        List<string> asked = [];
        AdvertisementHelper.OnPreloadResult += (_, location) => asked.Add(location);
        Assert.Equal(way, PlayToTitle());
        // Gives any further request time to arrive, as the list must hold exactly one launch
        // request, or nothing without ads.
        Play(5);
        Assert.Equal(hasAds ? ["Launch"] : [], asked);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheWarningLeadsOverItsMessageAndItsGateToTheTitleOnce()
    {
        var passes = 0;
        // The event is static and would keep the handler after this test, so it is removed again
        // below.
        AdvertisementWarningView.OnDidPassAdWarningView += Count;
        StartShowcase("AdWarning");
        WaitForView("DIALOG_PROMPT");
        // The message is still open here, so both challenge settings are in place before Confirm
        // leads on to the gate.
        AdvertisementHelper.Configuration.ChallengeType = AgeGateChallengeType.Sequence;
        AgeGateInitializer.Configuration!.LoadFromJsonString("""{"DefaultAgeGateChallengeType": "Shape"}""");
        Play(0.5f);
        Tap("Confirm");
        PassGate();
        WaitForView("MAIN_MENU");
        AdvertisementWarningView.OnDidPassAdWarningView -= Count;
        Assert.Equal(1, passes);
        Assert.True(SaveManager.Instance.Load(AdvertisementWarningView.PASSED_AGEGATE_KEY, false));
        Assert.Empty(Errors);

        void Count() => passes++;
    }

    [Fact]
    public void TheIntroWaitsForItsAdHoweverLongThatIsOpen()
    {
        StartShowcase("AdIntro");
        ServedAdTests.AwaitAd();
        // The ad stays open for 20 seconds, and the intro may not move on by itself; only closing
        // the ad leads to the title.
        Play(20);
        Assert.Equal("ADVERTISEMENT_INTRO", CurrentViewKey);
        Tap("WaysOut/Close");
        WaitForView("MAIN_MENU", 2);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheIntroMovesOnWhenItsFilmIsLateAndTheAdDoesNotComeAfterIt()
    {
        StartShowcase("AdIntro");
        // Keeps the present exchange, so that the wrapper can hold back requests for .mkv files
        // until the film task completes and pass on the others at once.
        var served = HttpRequest.Exchange;
        var film = new TaskCompletionSource();
        HttpRequest.Exchange = async (request, cancellation) =>
        {
            await (request.RequestUri!.LocalPath.EndsWith(".mkv") ? film.Task : Task.CompletedTask);
            return await served(request, cancellation);
        };
        Await(static () =>
        {
            Play();
            return CurrentViewKey == "ADVERTISEMENT_INTRO";
        });
        // The intro still waits after 4 seconds but must give up within the next 3.
        Play(4);
        Assert.Equal("ADVERTISEMENT_INTRO", CurrentViewKey);
        WaitForView("MAIN_MENU", 3);
        // The film arrives only now, with the title already open. The 15 seconds give a late ad
        // the chance to appear, and a count of 0 proves that it did not.
        film.SetResult();
        Play(15);
        Assert.Equal(0, TavroNetworkService.UserTelemetry!.TotalAdsSeen);
        Assert.False(AdvertisementHelper.IsAttemptingToShowAd);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheAdAgeGatePassesWithoutAskingAndNoActionLeadsToIt()
    {
        const string Key = "ADVERTISEMENT_AGE_GATE";
        StartShowcase("AdAgeGate");
        WaitForView("MAIN_MENU");
        // The gate was the last view before the title although nobody answered it, and the next
        // check shows that no flow action names it as its target.
        Assert.Equal(Key, Flow.LastActiveViewKey);
        Assert.DoesNotContain(Flow.FlowActions.Values, static action => action.View == Key);
        Assert.True(SaveManager.Instance.Load(AdvertisementAgeGate.PassedAdvertisementAgeGateKey, false));
        Assert.True(Input.IsMultiTouchEnabled);
        Assert.Empty(Errors);
    }
}
