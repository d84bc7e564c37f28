using Zipvale.Framework;

namespace Zipvale.Game.Tests.Start;

public class NetworkStartTests : PlayTest
{
    [Fact]
    public void TheFirstStartIsAnInstallAndTheSecondOnlyALaunch()
    {
        var analytics = TelemetryListener.Begin();
        StartGame();
        WaitForView("MAIN_MENU");
        Assert.Equal("false", analytics.Events["FirstInstall"]["reinstall"]);
        Assert.False(AdvertisementHelper.AreAdvertisementsEnabled);

        QuitGame();
        TelemetryListener.Begin();
        StartGame();
        WaitForView("MAIN_MENU");
        Assert.DoesNotContain(analytics.Events.Keys, static name => name is "FirstInstall" or "Reinstall");
        Assert.Equal("2", analytics.Events["Launch"]["total_nb_launch"]);
        Assert.Equal(2, PlayTimeTrackerEvents.PlayTimeTracking!.SessionsCurrentInstall);
        Assert.Empty(Errors);
    }
}
