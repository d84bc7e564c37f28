/*
 * Plays two sessions against one test server. In the first, OpenHub brings up the offers, one is
 * tapped, the age gate is passed, and the store address that opens is checked. Between the
 * sessions the app's id is written to the list of installed packages, and the second session
 * checks which offers are left.
 */
using System.Web;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.GrownUps;
using Zipvale.Game.Tests.Network;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game.Tests.WholeGame;

/// <summary>
/// Follows the promotion of another game on the development server: it is offered, opened in the store, installed, and
/// then no longer offered.
/// </summary>
public sealed class PromotionTests : GateTest
{
    private const string HubButton = "HubButton(Copy)/Hub";

    private static bool IsHubOpen => TavroNetworkHubAdService.MoreTavroHubIsShowing();

    [Fact]
    public void AGameThatWasInstalledFromTheHubIsGoneAtTheNextStart()
    {
        using var server = new TestServer();
        StartGame();
        OpenHub();
        Tap("Grid/App(Copy)");
        WaitForView("AGE_GATE");
        Assert.Empty(Opened);

        Play(0.3f);
        TapRightPicture();
        WaitUntil(() => Opened.Count > 0);
        var query = HttpUtility.ParseQueryString(new Uri(Opened.Single()).Query);
        Assert.Equal(("com.tavro.honeyhurry", "Ico", "Hub"), (query["id"], query["utm_medium"], query["utm_source"]));
        Assert.Matches("^TN_ZVL_.+_P00_Ico_But_HubButton$", query["utm_campaign"]);
        var page = HttpRequest.Get(Opened.Single()).Send();
        Await(() => page.IsDone);
        Assert.Contains(query["utm_campaign"]!, page.Text);

        QuitGame();
        // Written between the two sessions, so that the next start already finds the app
        // installed.
        File.WriteAllText(Path.Combine(DataFolder, "installed-packages.txt"), query["id"]);
        // Listening begins before the start, so that events sent early in the session are caught.
        var telemetry = TelemetryListener.Begin();
        StartGame();
        OpenHub();

        Assert.StartsWith("CUP,", telemetry.Events["DisplayTNButton"]["list_icon_displayed"]);
        Assert.Equal(9, Find("Grid")!.GetComponentsInChildren<UIIcon>().Count());
        QuitGame();
        Assert.Empty(Errors);
    }

    private void OpenHub()
    {
        // This condition also acts: until it holds, it closes a hub that opened by itself and taps
        // past the landing page. It waits for the textures of all apps, so that the grid is
        // complete when the hub is opened.
        HubTest.PlayUntil(static () =>
        {
            if (IsHubOpen)
            {
                Press(Key.Escape);
            }
            else if (CurrentViewKey == LANDING_PAGE)
            {
                TapIfShown("Play");
            }

            var manager = TavroNetworkHubButtonManager.Instance;
            return AdvertisementHelper.CurrentProcessingAdService is null
                && manager.IsTavroNetworkHubButtonVisible()
                && manager.Configuration!.Apps.TrueForAll(manager.IsTextureAvailable);
        });
        Tap(HubButton);
        WaitUntil(() => IsHubOpen);
        Play(0.5f);
    }
}
