/*
 * Exercises typed events, contexts, user properties, back ends and the install referrer through
 * the static telemetry classes. An event recorder listens for the whole life of a test, so its
 * lines show what reached the handlers, in order. Its reaction, like that of the nested back end,
 * calls telemetry again from inside a running call, which checks that the state is consistent
 * before outsiders are called. Launch plays a complete start and end of the application on the
 * same data folder, so that consecutive calls act as consecutive sessions.
 */
using Zipvale.Engine;
using DeviceReferrer = Zipvale.Engine.Java.GooglePlayInstallReferrerClient;

namespace Zipvale.Framework.Tests.Analytics;

public class TelemetryFacadeTests : WorldTest, IDisposable
{
    private const string Referrer =
        """{"installReferrer": "poster", "installBeginTimestampSeconds": 20, "referrerClickTimestampSeconds": 10}""";

    /// <summary>
    /// The line expected for the JSON above. The parameters follow the order in which the event
    /// adds them, not the order in the file.
    /// </summary>
    private const string Referral =
        "InstallReferral InstallBeginTimestampSeconds=20 ReferrerClickTimestampSeconds=10 InstallReferrer=poster";

    private readonly EventRecorder _events = new();
    /// <summary>
    /// Field initialisers run before the base constructor, so the usual path is saved here before
    /// the constructor body replaces it.
    /// </summary>
    private readonly string _usualReferrerPath = DeviceReferrer.FilePath;

    public TelemetryFacadeTests() => DeviceReferrer.FilePath = Path.Combine(DataFolder, "referrer.json");

    /// <summary>
    /// This hides the base method, and the class names IDisposable again so that a call through the
    /// interface arrives here. The base clean-up therefore has to be called explicitly. The path is
    /// static and would leak into other tests if it were not restored.
    /// </summary>
    public new void Dispose()
    {
        DeviceReferrer.FilePath = _usualReferrerPath;
        _events.Dispose();
        base.Dispose();
    }

    [Fact]
    public void ATypedEventGathersUntilItIsLoggedAndThenBeginsAnew()
    {
        var service = new EventService();
        // Nothing has been created yet, so this logs nothing, and neither does the second of the
        // two calls further down, because logging removes the event. Get returns the pending event
        // or makes a new one, which is why the last line starts again at Count=0.
        service.LogEvent<Whistle>();
        service.Create<Whistle>().AddProperty("Train", "Olka");
        service.Get<Whistle>().Count = 2;
        service.LogEvent<Whistle>();
        service.LogEvent<Whistle>();
        service.Get<Whistle>();
        service.LogEvent<Whistle>();

        Assert.Equal(["Whistle Train=Olka Count=2", "Whistle Count=0"], _events.Lines);
        Assert.Throws<InvalidOperationException>(service.Create<Event>);
    }

    [Fact]
    public void ADelayedEventIsLoggedOnceAfterItsLatestDelay()
    {
        var service = new EventService();
        service.Create<Whistle>();
        service.LogEventWithDelay<Whistle>(1);
        Frames(6);
        // The second request replaces the first delay instead of adding to it. Count is set after
        // both requests and still appears in the line, so the event is built when the delay ends,
        // not when it is requested.
        service.LogEventWithDelay<Whistle>(1);
        Frames(6);
        service.Get<Whistle>().Count = 3;
        Frames(30);
        Assert.Equal(["Whistle Count=3"], _events.Lines);
    }

    [Fact]
    public void ADelayDoesNotOutliveItsEvent()
    {
        var service = new EventService();
        service.Create<Whistle>();
        service.LogEventWithDelay<Whistle>(1);
        service.LogEvent<Whistle>();
        // A new event of the same type is now pending. A delay left over from the first one would
        // send it during the next frames and give a second line.
        service.Create<Whistle>();
        Frames(30);
        Assert.Single(_events.Lines);
    }

    [Fact]
    public void AContextLogsWhatItCollectedWhenItEndsButNotWhenItIsCleared()
    {
        Begin("Title", new TelemetryEvent("Dropped"));
        // Adding only collects: nothing is logged until Map ends. By then "Replaced" has given way
        // to the later events, and the empty middle part of "Map..Tapped" is filled in as UNKNOWN.
        Begin("Map", new("Replaced"), new("Unique", isUniqueEvent: true), new("Map..Tapped"));
        Assert.Equal("Title.Map.", TavroTelemetry.GetFullContext());
        Assert.Empty(_events.Lines);

        TavroTelemetry.EndContext();
        Assert.Equal("Title.", TavroTelemetry.GetFullContext());
        // Clearing drops Title together with its collected event. The EndContext that follows
        // finds an empty stack, which must produce a log message and no exception.
        TavroTelemetry.ClearContext();
        TavroTelemetry.EndContext();

        Assert.Equal(["Unique", "Map.UNKNOWN.Tapped"], _events.Lines);
        Assert.Null(TavroTelemetry.GetCurrentContext());
        Assert.Contains(Logged, static line => line.EndsWith("There is no context on the stack"));

        static void Begin(string name, params TelemetryEvent[] events)
        {
            // The new context is on top of the stack at once, so the events go to it and not to
            // the one below.
            TavroTelemetry.StartContext(new TelemetryContext(name, trackTelemetry: true));
            Array.ForEach(events, TavroTelemetry.GetCurrentContext()!.AddEvent);
        }
    }

    [Fact]
    public void AHandlerMayPrepareTheNextEvents()
    {
        var service = new EventService();
        service.Create<Whistle>();
        // The handler runs inside LogEvent, so the logged event must have left the service by
        // then. The reaction makes a fresh one and raises it to 1, which the second call logs;
        // removing the event only afterwards would lose it.
        _events.Reaction = () => service.Create<Whistle>().Count++;
        service.LogEvent<Whistle>();
        service.LogEvent<Whistle>();
        Assert.Equal(["Whistle Count=0", "Whistle Count=1"], _events.Lines);

        var context = new TelemetryContext("Map", trackTelemetry: true);
        context.AddEvent(new TelemetryEvent("Closed"));
        TavroTelemetry.StartContext(context);
        // This adds to the context while its events are being logged. The end must neither fail on
        // the changed collection nor log "Late" in the same pass.
        _events.Reaction = () => context.AddEvent(new TelemetryEvent("Late"));
        TavroTelemetry.EndContext();
        Assert.Equal(("Closed", ""), (_events.Lines[^1], TavroTelemetry.GetFullContext()));

        TavroTelemetry.StartContext(context);
        // Race is pushed while Map is ending. Only Map may be removed, so an end that simply
        // popped the top after calling the handlers would take away Race instead.
        _events.Reaction = () =>
        {
            _events.Reaction = null;
            TavroTelemetry.StartContext(new TelemetryContext("Race", trackTelemetry: true));
        };
        TavroTelemetry.EndContext();
        Assert.Equal("Race.", TavroTelemetry.GetFullContext());

        TavroTelemetry.ClearContext();
        TavroTelemetry.StartContext(context);
        // The handler ends the context that is already ending; the nested calls must come to rest
        // with an empty stack.
        _events.Reaction = TavroTelemetry.EndContext;
        TavroTelemetry.EndContext();
        Assert.Equal("", TavroTelemetry.GetFullContext());
    }

    [Fact]
    public void AComputedPropertyThatThrowsDisturbsNoOther()
    {
        // The exception reaches the caller, but the property must not stay behind: if it did, any
        // later update that evaluated it would throw again and disturb TRAIN.
        Func<string?> broken = static () => throw new InvalidOperationException();
        TelemetryServiceManager.Add(new BackEnd<int>());
        Assert.Throws<InvalidOperationException>(() => TavroTelemetry.SetUserProperty("LEVEL", broken));

        TavroTelemetry.SetUserProperty("TRAIN", "Olka");
        Assert.Equal("Olka", TelemetryServiceManager.UserProperties["TRAIN"]);
        Assert.DoesNotContain("LEVEL", TelemetryServiceManager.UserProperties.Keys);
    }

    [Fact]
    public void TheReferrerIsAskedForOnceAndReportedAtEveryLaunch()
    {
        Launch();
        Assert.Empty(_events.Lines);

        File.WriteAllText(DeviceReferrer.FilePath, Referrer);
        Launch();
        // The file now says "another", yet the third launch still reports "poster". The first
        // answer received is thus kept between sessions, while the launch without a file stored
        // nothing that would block a later answer.
        File.WriteAllText(DeviceReferrer.FilePath, Referrer.Replace("poster", "another"));
        Launch();
        Assert.Equal([Referral, Referral], _events.Lines);
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("[1]")]
    [InlineData("{\"installRef")]
    [InlineData("""{"A": 1e}""")]
    [InlineData("""{"installReferrer": {}, "installBeginTimestampSeconds": 1e99}""")]
    [InlineData("\0\u0001\uFFFD")]
    public void DamagedNamesEventsAndReferrersNeverStopTheStart(string damage)
    {
        File.WriteAllText(DeviceReferrer.FilePath, damage);
        File.WriteAllText(Path.Combine(DataFolder, "TelemetryEvents.json"), damage);
        File.WriteAllText(Path.Combine(DataFolder, "analytics-events.jsonl"), damage);
        // The saved answer is damaged as well, so it must be passed over in favour of the file.
        // Once the file is good, exactly one referral is logged, which also shows that the damaged
        // launch reported none.
        Preferences.SetText("GooglePlayInstallReferrerClientReferrerDetailsJson", damage);
        AmplitudeClient.Instance.Init("key", null);
        Assert.Equal(0, AmplitudeClient.Instance.WaitingCount);
        Launch();

        File.WriteAllText(DeviceReferrer.FilePath, Referrer);
        Launch();
        Assert.Equal([Referral], _events.Lines);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Error") || line.StartsWith("Exception"));
    }

    [Fact]
    public void SeveralBackEndsAreOneLaunchAndMayLogWhatTheyLog()
    {
        SaveManager.PrewarmInstance();
        var (first, second) = (new BackEnd<int>(), new BackEnd<float>());
        TelemetryServiceManager.Add(first);
        TelemetryServiceManager.Add(second);
        // Adding a second back end must not count as a second launch.
        Assert.True(SaveManager.Instance.IsFirstLaunch);

        second.IsStarting = true;
        TavroTelemetry.LogEvent("A");
        TavroTelemetry.LogEvent("B");
        second.LogInitEvents();
        // While it is starting, the second back end has its events queued, and LogInitEvents hands
        // them over. Several back ends answer each event with their own "Sent" event, so repeats
        // and order are left out of the comparison.
        Assert.Equal(["A", "B", "Sent A", "Sent B"], second.Sent.Distinct().Order());
        Assert.Contains("Sent B", first.Sent);
    }

    [Fact]
    public void ABackEndMayAddAnotherWheneverItIsCalled()
    {
        var backEnd = new BackEnd<int>();
        TelemetryServiceManager.Add(backEnd);
        // The added back end has no reaction of its own, so the chain ends there. It joins while
        // the manager is still passing a call to its back ends, which must not break that pass.
        backEnd.Reaction = static () => TelemetryServiceManager.Add(new BackEnd<string>());
        Action[] calls =
        [
            static () => TavroTelemetry.SetUserProperty("TRAIN", "Olka"),
            static () => TelemetryServiceManager.RemoveUserProperty("TRAIN"),
            static () => TavroTelemetry.AddUserProperty("COGS", new Dictionary<string, string>()),
            static () => TavroTelemetry.AppendUserProperty("COGS", new Dictionary<string, string>()),
            static () => TavroTelemetry.StartTimedEvent("Race"),
            static () => TavroTelemetry.EndTimedEvent("Race"),
        ];
        foreach (var call in calls)
        {
            call();
            Assert.NotNull(TelemetryServiceManager.GetService<BackEnd<string>>());
            // Removed again so that each call has to prove by itself that it reached the reaction.
            TelemetryServiceManager.DestroyService<BackEnd<string>>();
        }
    }

    private static void Launch()
    {
        DataServerClient.IsOffline = true;
        TavroTelemetry.Initialize();
        Frames(2);
        Application.End();
        // Reopens the preferences from the folder, so the next launch starts from what this one
        // left there.
        Preferences.Open(DataFolder);
    }

    /// <summary>Logs an event for each event that it sends, and another back end at the first one.</summary>
    private sealed class BackEnd<T> : TelemetryService
    {
        public List<string> Sent { get; } = [];

        public bool IsStarting { get; set; }

        /// <summary>Called whenever the back end gets something other than an event.</summary>
        public Action? Reaction { get; set; }

        public override string Name => typeof(T).Name;

        public override bool CanQueueEvents() => IsStarting;

        public override bool CanLogEvent(string eventName) => true;

        public override void LogEvent(string eventName, IDictionary<string, string>? parameters)
        {
            Sent.Add(eventName);
            // The prefix ends the recursion: "A" leads to "Sent A", which leads to nothing
            // further.
            if (!eventName.StartsWith("Sent"))
            {
                TelemetryServiceManager.Add(new BackEnd<string>());
                TavroTelemetry.LogEvent("Sent " + eventName);
            }
        }

        public override void StartTimedEvent(string eventName, IDictionary<string, string>? parameters) =>
            Reaction?.Invoke();

        public override void EndTimedEvent(string eventName, IDictionary<string, string>? parameters) =>
            Reaction?.Invoke();

        /// <summary>
        /// Does not react, so setting TRAIN adds the other back end only if another override, such
        /// as UpdateUserProperties, is called too.
        /// </summary>
        public override void SetUserProperty(string key, string value) { }

        public override void RemoveUserProperty(string key) => Reaction?.Invoke();

        public override void AddUserProperty(string key, IDictionary<string, string> parameters) => Reaction?.Invoke();

        public override void AppendUserProperty(string key, IDictionary<string, string> parameters) =>
            Reaction?.Invoke();

        public override void UpdateUserProperties() => Reaction?.Invoke();
    }

    private sealed class Whistle : Event
    {
        public int Count { get; set; }

        public override string EventName => nameof(Whistle);

        /// <summary>
        /// Count becomes a parameter only here, so it follows properties added earlier, as in
        /// "Train=Olka Count=2", and changes made before the build still count.
        /// </summary>
        public override void Build() => AddProperty(nameof(Count), $"{Count}");
    }
}
