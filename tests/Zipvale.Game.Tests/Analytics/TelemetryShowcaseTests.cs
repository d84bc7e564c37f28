using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.Races;

namespace Zipvale.Game.Tests.Analytics;

public class TelemetryShowcaseTests : RealRaceTest
{
    [Fact]
    public void APlayedRaceIsListedInTheConsoleAndEachOfItsEventsReachesTheServerOnce()
    {
        using var served = new TestServer();
        StartShowcase("Telemetry");
        Await(static () =>
        {
            // Game time is stopped during a request, which could otherwise time out on a busy machine.
            Frame(HttpRequest.IsAnyRunning ? 0 : 0.02f);
            return AmplitudeWrapper.Initialized;
        });
        WaitForPhase(eRaceStateId.RACING);
        DriveUntil(static () => Listed().Any(static name => name.StartsWith("Race.Completed.")), tapsPerSecond: 6);
        Assert.Contains(Gui.Items, static item => item.Text == "Race.Started");

        var raced = Listed().Where(static name => name.StartsWith("Race.")).ToList();
        Await(() =>
        {
            Frame(HttpRequest.IsAnyRunning ? 0 : 1);
            return Printed().Count() >= raced.Count;
        });
        Assert.Equal(raced, Printed().Take(raced.Count));

        Assert.Contains("development server", SettingsInitializer.Configuration!._privacyPolicyConfiguration!.Text);

        static IEnumerable<string> Listed() =>
            TelemetryConsole.Entries.OfType<TelemetryConsole.TelemetryEvent>().Select(static entry => entry.EventName);

        IEnumerable<string> Printed() =>
            served
                .Printed.Where(static line => line.StartsWith("Event Race."))
                .Select(static line => line.Split(' ')[1]);
    }
}
