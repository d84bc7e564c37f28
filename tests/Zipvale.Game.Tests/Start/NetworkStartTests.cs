/*
 * Starts the game and checks what the network modules report and when: installs, launches, returns
 * from the background and the install referrer. Most checks read the shared telemetry listener,
 * while the referrer test reads the uploaded request bodies. What a start depends on, such as
 * preferences and the pretend server, is set up before StartGame.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Showcases;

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
        // Begin empties the shared listener and returns the same object, so analytics now holds
        // just the events of the second start.
        TelemetryListener.Begin();
        StartGame();
        WaitForView("MAIN_MENU");
        Assert.DoesNotContain(analytics.Events.Keys, static name => name is "FirstInstall" or "Reinstall");
        Assert.Equal("2", analytics.Events["Launch"]["total_nb_launch"]);
        Assert.Equal(2, PlayTimeTrackerEvents.PlayTimeTracking!.SessionsCurrentInstall);
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheLinkThatLedToTheInstallationReachesTheServer()
    {
        // The referrer has to be stored before the start, which reads it and reports it.
        Preferences.SetText("GooglePlayInstallReferrerClientReferrerDetailsJson", """{"InstallReferrer": "poster"}""");
        var uploaded = "";
        using var server = new PretendServer();
        server.Override = request =>
        {
            if (!request.RequestUri!.LocalPath.EndsWith("/httpapi", StringComparison.Ordinal))
            {
                return null;
            }

            // Events may be spread over several uploads, so the bodies are joined. The empty
            // response counts as success, because its status is 200 by default.
            uploaded += request.Content!.ReadAsStringAsync().Result;
            return new HttpResponseMessage();
        };
        StartGame();
        Await(() =>
        {
            Play();
            return uploaded.Contains("\"FirstInstall\"");
        });

        // Waiting ended with FirstInstall, so the referral must have been uploaded by then, in the
        // same request or an earlier one.
        Assert.Contains("\"InstallReferral\"", uploaded);
    }

    /// <summary>
    /// The limit is 3600 seconds, inclusive: 3599 gives no event, 3600 gives 60 minutes and 5430 /
    /// 60 gives 90.5. A clock that was set back by two hours gives none either.
    /// </summary>
    [Theory]
    [InlineData(-7200, null)]
    [InlineData(3599, null)]
    [InlineData(3600, "60")]
    [InlineData(5430, "90.5")]
    public void AReturnAfterAnHourInTheBackgroundIsALaunchOfItsOwn(int seconds, string? minutes)
    {
        var analytics = TelemetryListener.Begin();
        StartGame();
        WaitForView("MAIN_MENU");
        var left = new DateTime(2030, 5, 5, 12, 0, 0, DateTimeKind.Utc);
        // The game is paused at the first time and resumed at the second. The device clock and the
        // validated time move together, so they never disagree.
        foreach (var (time, isPaused) in new[] { (left, true), (left.AddSeconds(seconds), false) })
        {
            SetClock(time);
            ValidatedTime.UtcTime = time;
            Application.SetPaused(isPaused);
        }

        // Without the event resume is null, and both lookups below give null as well, which is
        // what the cases without minutes expect.
        var resume = analytics.Events.GetValueOrDefault("ResumeLaunch");
        Assert.Equal(minutes, resume?["duration_minimized"]);
        Assert.Equal(minutes is null ? null : "GameLoop", resume?["resume_entry_point"]);
    }

    [Fact]
    public void TheStartNeverWaitsForTheSaveToBeWritten()
    {
        var saves = 0;
        StartGame();
        WaitUntil(static () => !SaveManager.IsInstanceNull);
        // The counter is attached as soon as the save manager exists, and so before the wait for
        // the first view.
        SaveManager.Instance.SaveImpl += () => saves++;
        WaitUntil(static () => CurrentViewKey is not null);
        Assert.True(TavroNetworkService.IsReady && AdvertisementHelper.Initialized);
        Assert.Equal(0, saves);
    }
}
