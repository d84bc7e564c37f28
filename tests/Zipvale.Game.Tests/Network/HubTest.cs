/*
 * Gives the hub tests their common steps: start the game with a server, ask for a hub, wait for it
 * and open the gate behind one of its apps. A test calls StartServed first, then Open, or Ask when
 * it must act before the hub has appeared, and then OpenGate. They all wait through PlayUntil,
 * which decides whether time may pass. The state they read lives in static services, so one hub at
 * a time is assumed.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.GrownUps;
using Zipvale.Showcases;

namespace Zipvale.Game.Tests.Network;

/// <summary>Opens the three kinds of hub on the title, with a pretend server.</summary>
public abstract class HubTest : GateTest
{
    protected const string Icons = "Icons";
    protected const string Poster = GameConstants.AD_LOCATION_END_RACE_MENU;
    protected const string Film = GameConstants.AD_LOCATION_RACE_PAYOFF;

    protected HubTest() => Server = new PretendServer();

    private protected PretendServer Server { get; }

    protected static bool IsShowing => TavroNetworkHubAdService.MoreTavroHubIsShowing();

    protected static bool IsIdle => AdvertisementHelper.CurrentProcessingAdService is null;

    protected static TavroNetworkHubMoreTavro HubScreen => TavroNetworkHubAdService.MoreTavroAdService!.MoreTavroHub!;

    protected static List<UIIcon> ShownIcons => [.. HubScreen.SceneObject.GetComponentsInChildren<UIIcon>()];

    public override void Dispose()
    {
        // The server outlasts the clean-up of the base class, so a request made during it still
        // finds an answer.
        base.Dispose();
        Server.Dispose();
    }

    /// <summary>
    /// Plays until the condition holds. Time is stopped while a request or an ad loads, so that none times out.
    /// </summary>
    internal static void PlayUntil(Func<bool> holds) =>
        Await(() =>
        {
            // An open hub still counts as an ad in progress, so IsIdle alone would stop time for
            // as long as it is shown.
            if ((IsIdle || IsShowing) && !HttpRequest.IsAnyRunning)
            {
                Play();
            }

            return holds();
        });

    protected void StartServed()
    {
        StartGame();
        PlayUntil(static () =>
            CurrentViewKey == "MAIN_MENU"
            && TavroNetworkHubButtonManager.Instance.IsTavroNetworkHubButtonVisible()
            && IsIdle
        );
        Play(1);
    }

    protected static void Ask(string kind)
    {
        PlayUntil(static () => IsIdle && !Flow.IsBusy);
        if (kind == Icons)
        {
            TavroNetworkHubButtonManager.Instance.OpenTavroNetworkHub();
        }
        else
        {
            HubShowcase.ShowAd(kind);
        }
    }

    protected static void Open(string kind)
    {
        Ask(kind);
        PlayUntil(static () => IsShowing);
        Play(0.1f);
    }

    protected void OpenGate(int position = 1)
    {
        // Without this pause, the tap would count as the second half of a double tap.
        Play(0.5f);
        // The position counts from 1 and matters just for the icons. A poster or film has a
        // download button, which is taken instead.
        Tap(Find("Sections/Download") is var button && button != null ? button : ShownIcons[position - 1].SceneObject);
        WaitForView("AGE_GATE");
        Play(0.5f);
    }

    protected static void TapWrongShirt()
    {
        var question = TextOf("Sentence/End");
        // Picks the star unless the question asks for it, and the leaf if it does, so the answer
        // is wrong either way. Single fails unless exactly one active button matches.
        Tap(
            Gate._ageGateViewUI!.Keypad!.Buttons.Single(button =>
                button.SceneObject.IsActive && button.Text!.Value == (question.Contains("star") ? "Leaf" : "Star")
            ).SceneObject
        );
    }
}
