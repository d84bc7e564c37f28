using Zipvale.Engine;
using Zipvale.Workshop.Server;

namespace Zipvale.Framework.Tests.Configuration;

public class AnalyticsUploadTests : ServerTest
{
    private void StartAnalytics(string key)
    {
        BuildIn(
            "Amplitude",
            $$"""{"ApiKey": "{{key}}", "ServerUrlOverride": "{{Server!.Address}}2/httpapi", "TelemetryWhitelist": ["Won", "Lost"], "TelemetryBlacklist": ["Lost"]}"""
        );
        Settings._isOffline = true;
        StartClient();
        TavroTelemetry.Initialize();
        AmplitudeWrapper.Load();
    }

    [Theory]
    [InlineData(Fault.None)]
    [InlineData(Fault.Error)]
    [InlineData(Fault.Cut)]
    [InlineData(Fault.Stall)]
    public void AllowedEventsArriveOnceDespiteFaultsARestartAndDamagedFiles(Fault fault)
    {
        StartServer();
        Server!.Faults.Kind = fault;
        StartAnalytics(EventRole.ApiKey);
        TavroUserData.Instance.Load();
        var privateId = TavroUserData.Instance.PrivateId;
        for (var race = 0; race < 25; race++)
        {
            TavroTelemetry.LogEvent("Won", new Dictionary<string, string> { ["race"] = $"{race}" });
            TavroTelemetry.LogEvent("Lost");
            TavroTelemetry.LogEvent("Unlisted");
        }

        Frame(31);
        Await(() => fault == Fault.Error || Server.Events.ReadAll().Count > 0);
        Quit();
        File.AppendAllText(Path.Combine(DataFolder, "analytics-events.jsonl"), "\n{\"event_ty");
        File.WriteAllText(Path.Combine(DataFolder, "TelemetryEvents.json"), "[1]");
        Server.Faults.Kind = Fault.None;
        StartAnalytics(EventRole.ApiKey);
        Frame(31);
        Await(() => AmplitudeClient.Instance.WaitingCount == 0);

        var events = Server.Events.ReadAll().Where(static kept => (string?)kept["event_type"] != "$identify");
        Assert.Equal(
            Enumerable.Range(0, 25),
            events.Select(static kept => int.Parse((string)kept["event_properties"]!["race"]!)).Order()
        );
        Assert.DoesNotContain(
            privateId,
            string.Concat([.. Printed, .. Logged, File.ReadAllText(Path.Combine(Home, "events.jsonl"))])
        );
    }

    [Fact]
    public void WithoutAKeyNothingIsKept()
    {
        StartServer();
        StartAnalytics("");
        TavroTelemetry.LogEvent("Won");
        Frame(31);
        Assert.Equal(0, AmplitudeClient.Instance.WaitingCount);
        Quit();
        Assert.Empty(Directory.GetFiles(DataFolder, "analytics*"));
    }
}
