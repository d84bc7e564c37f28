using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Analytics;

public class ServedAnalyticsTests : PlayTest
{
    [Fact]
    public void TheServedKeyStartsAnalyticsAndTheGamesEventsArrive()
    {
        using var served = new TestServer();
        StartGame();
        Assert.False(AmplitudeWrapper.Initialized);
        Await(static () =>
        {
            // Requests are collected for a second of game time, and each waits for the response to the one before.
            // Game time is stopped during a request, which could otherwise time out on a busy machine.
            Frame(HttpRequest.IsAnyRunning ? 0 : 0.02f);
            return AmplitudeWrapper.Initialized;
        });
        Telemetry.Race_Started("Solo", "VOREN");
        Frame(31);
        Await(() => served.Printed.Any(static line => line.StartsWith("Event Race.Started")));
        Assert.All(
            ["Event FirstInstall", "Event Launch"],
            early => Assert.Single(served.Printed, line => line.StartsWith(early))
        );

        var kept = served.Server.Events.ReadAll().Select(static members => members.ToJsonString());
        Assert.DoesNotContain(TavroUserData.Instance.PrivateId, string.Concat([.. served.Printed, .. kept, .. Logged]));
    }
}
