using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Analytics;

public class TimedEventsTests : WorldTest
{
    private const string Key = "TimedTelemetryEvents";

    public TimedEventsTests() => DataServerClient.IsOffline = true;

    private static string CsvPath => Path.Combine(DataFolder, Key + ".csv");

    /// <summary>The name, the seconds, and the number that ends the id, from each line of the file.</summary>
    private static string[] Written =>
        [
            .. (File.Exists(CsvPath) ? File.ReadAllLines(CsvPath) : [])
                .Select(static line => line.Split("\",\""))
                .Select(static fields => $"{fields[2]} {fields[3]} #{fields[4].Split('_')[1]}"),
        ];

    [Fact]
    public void AnEndedEventIsOneLineOfSixQuotedFields()
    {
        SetClock(new DateTime(2030, 4, 5, 15, 6, 7));
        using var timers = new TimedEventsManager();
        timers.StartTimedEvent("Race", new Dictionary<string, string> { ["Train"] = "\"Olka\"", ["Lane"] = "2" });
        Seconds(1.5f);
        timers.EndTimedEvent("Race");
        timers.EndTimedEvent("Race");

        Assert.Matches(
            """^"2030/04/05","03:06:07","Race","1.5","[0-9A-F]{32}_0","Lane: 2; Train: ""Olka"{3}$""",
            Assert.Single(File.ReadAllLines(CsvPath))
        );
    }

    [Theory]
    [InlineData(0, 0, "start 2 start 1 end", "Race 2 #0", "Race 1 #1")]
    [InlineData(3, 0, "start 2 end 9 start 1 end", "Race 3 #0")]
    [InlineData(3, 0, "start 4 end", "Race 3.0625 #0")]
    [InlineData(0, 0, "start 1 pause 5 resume 1 end", "Race 2 #0")]
    [InlineData(0, 0, "start 6 remove end flush")]
    [InlineData(0, 7, "start 6 end 2", "Race 6 #0")]
    [InlineData(9, 2, "start 1 end 2", "Race 1 #0")]
    public void TimersRunFlushAndResume(float threshold, float autoFlush, string script, params string[] expected)
    {
        using var timers = new TimedEventsManager
        {
            FlushThreshold = threshold,
            AutoFlushInterval = autoFlush,
            IsHandlingPauseManager = true,
        };
        foreach (var word in script.Split(' '))
        {
            Action step = word switch
            {
                "start" => () => timers.StartTimedEvent("Race"),
                "end" => () => timers.EndTimedEvent("Race"),
                "remove" => () => timers.RemoveTimedEvent("Race"),
                "flush" => timers.FlushSavedTimers,
                "pause" => PauseManager.Instance.Pause,
                "resume" => PauseManager.Instance.Resume,
                _ => () => Seconds(float.Parse(word)),
            };
            step();
        }

        Assert.Equal(expected, Written);
    }

    [Fact]
    public void HandlersMayStartTheNextTimer()
    {
        using var events = new EventRecorder();
        using var timers = new TimedEventsManager();
        timers.OnEventEnded += timer => timers.StartTimedEvent(timer.EventName);
        events.Reaction = () => timers.StartTimedEvent("Nap");
        timers.StartTimedEvent("Lap");
        Seconds(2);
        timers.EndTimedEvent("Lap");
        Frame(60);
        Seconds(1);
        timers.EndTimedEvent("Lap");

        Assert.Equal(["Lap 2 #0", "Lap 1 #1"], Written);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Exception"));
    }

    [Theory]
    [InlineData("start", 4, "Race 1.0625 #0", "Race 1.0625 #0", "Race 1.0625 #0")]
    [InlineData("end", 4, "Race 1.0625 #0")]
    [InlineData("fail", 3, "Race 1.0625 #0", "Race 1.0625 #0")]
    [InlineData("fail to write", 3, "Race 1.0625 #0", "Race 1.0625 #0")]
    public void AHandlerOfARunningTimerMayActOrFail(string reaction, float seconds, params string[] expected)
    {
        using var timers = new TimedEventsManager { FlushThreshold = 1 };
        timers.OnEventEnded += reaction switch
        {
            "start" => timer => timers.StartTimedEvent(timer.EventName),
            "end" => timer => timers.EndTimedEvent(timer.EventName),
            "fail" => static _ => throw new InvalidOperationException(),
            _ => static _ => throw new IOException(),
        };
        timers.StartTimedEvent("Race");
        Seconds(seconds);
        Assert.Equal(expected, Written);
        Assert.Equal(reaction.StartsWith("fail"), Logged.Exists(static line => line.StartsWith("Exception")));
    }

    [Fact]
    public void AHandlerMayFlushTheOtherTimersToo()
    {
        using var timers = new TimedEventsManager { FlushThreshold = 1 };
        timers.OnEventEnded += timer =>
        {
            if (timer.EventName == "Race")
            {
                timers.FlushTimedEvent("Lap");
            }
        };
        timers.StartTimedEvent("Race");
        timers.StartTimedEvent("Lap");
        Seconds(1.5f);
        Assert.Equal(2, Written.Count());
        timers.FlushSavedTimers();
        Assert.Equal(4, Written.Count());
    }

    [Fact]
    public void TheNextManagerWritesWhatTheLastHadSavedAndNothingTwice()
    {
        using (var timers = new TimedEventsManager())
        {
            timers.StartTimedEvent("Map");
            timers.StartTimedEvent("Race");
            Seconds(6);
            timers.EndTimedEvent("Race");
        }

        Application.End();
        Preferences.Open(DataFolder);
        new TimedEventsManager().Dispose();
        new TimedEventsManager().Dispose();

        Assert.Equal(["Race 6 #1", "Map 6 #0"], Written);
        Assert.Equal("{}", SaveManager.Instance.Load(Key, ""));
    }

    [Fact]
    public void SuspensionIsReportedAndAnEventBeyondTheCutoffIsDropped()
    {
        using var events = new EventRecorder();
        using var timers = new TimedEventsManager();
        TavroTelemetry.Configuration.LoadFromJsonString("""{"TimerCutoff": 2}""");
        timers.StartTimedEvent("Race");
        Seconds(3);
        Frame(60);
        timers.EndTimedEvent("Race");

        Assert.Equal(["DEBUG.Timer.DeltaTime AccumulatedTime=3 UnscaledDeltaTime=60 EventName=Race"], events.Lines);
        Assert.Contains(Logged, static line => line.EndsWith("Removed timed event Race (over cutoff: 3 / 2)."));
        Assert.Empty(Written);
    }

    [Theory]
    [InlineData("""{"Race": {"ACCUMULATED_TIME": 9}}""", false)]
    [InlineData("{\"Race\": {\"ACCUMUL", true)]
    [InlineData("[1]", true)]
    [InlineData("""{"Race": 1}""", true)]
    [InlineData("""{"Race": {"ACCUMULATED_TIME": "long", "EVENT_ID": 1, "PARAMETERS_JSON": "["}}""", true)]
    public void DamagedTimersNeverStopTheStart(string stored, bool matchesHash)
    {
        using var events = new EventRecorder();
        var hash = TimedEventsManager.GetMd5HashString(Application.Identifier + stored).ToLowerInvariant();
        SaveManager.Instance.Save(Key, stored);
        SaveManager.Instance.Save(Key + "Validation", matchesHash ? hash : "0");
        new TimedEventsManager().Dispose();

        Assert.Equal(matchesHash ? [] : ["DEBUG TYPE=Failed to load timed events. Invalid hash."], events.Lines);
        Assert.Equal("{}", SaveManager.Instance.Load(Key, ""));
    }

    [Fact]
    public void AnEventThatCannotBeWrittenIsKeptAndNotTriedInEveryFrame()
    {
        Directory.CreateDirectory(CsvPath);
        using var timers = new TimedEventsManager { FlushThreshold = 1 };
        timers.StartTimedEvent("Race");
        Seconds(4);
        Assert.Single(Logged, static line => line.Contains("cannot be written"));

        Directory.Delete(CsvPath);
        timers.EndTimedEvent("Race");
        Assert.Equal(["Race 4 #0"], Written);
    }

    private static void Seconds(float seconds) => Frames((int)(seconds * 16), 1 / 16f);
}
