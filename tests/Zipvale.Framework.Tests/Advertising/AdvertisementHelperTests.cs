using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Advertising;

/// <summary>The mediator, the rules and the handler together, with stub services.</summary>
public class AdvertisementHelperTests : Flow.FlowTest, IDisposable
{
    private static readonly DateTime s_noon = new(2030, 5, 5, 12, 0, 0, DateTimeKind.Utc);
    private static readonly List<string> s_heard = [];
    private static Action<AdHandler, AdStatusListener> s_display = null!;
    private static Action<AdHandler> s_load = null!;

    public AdvertisementHelperTests()
    {
        s_heard.Clear();
        s_display = ShowAndClose;
        s_load = static handler => handler.CacheSuccess("");
        SetClock(s_noon);
        Internet.Reachability = NetworkKind.LocalNetwork;
        DataServerClient.IsOffline = true;
        SaveManager.PrewarmInstance();
        TavroInternetReachability.PrewarmInstance();
        Go("HOME");
        Frame();
        AdvertisementHelper.OnAdSuccess += static () => s_heard.Add("success");
        AdvertisementHelper.OnAdFailure += static () => s_heard.Add("failure");
        AdvertisementHelper.OnPreloadResult += static (result, _) => s_heard.Add($"preload {result}");
        Configure("""{"Enabled": true, "ListOfAdServices": ["a"]}""");
    }

    public new void Dispose()
    {
        DataServerClient.IsOffline = false;
        base.Dispose();
    }

    private static void Configure(string json) => AdvertisementHelper.Configuration.LoadFromJsonString(json);

    private static AdWrapper Register(string name = "A", string entry = "", string service = "")
    {
        AdWrapper.RegisterService<Service>(name);
        var wrapper = AdvertisementHelper.GetAdServiceFromName(name)!.Advertisement;
        wrapper.Configuration.LoadFromJsonString(
            $$"""{"Enabled": true, "InterstitialsFirstRun": true, "Locations": [{"Location": "Menu", "Enabled": true, "PaidFrequency": 1{{entry}}}]{{service}}}"""
        );
        return wrapper;
    }

    private static void ShowAndClose(AdHandler handler, AdStatusListener listener)
    {
        listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayed);
        handler.AdShowSuccess();
    }

    private static void Show() => AdvertisementHelper.ShowInterstitial("Menu", 0, "");

    /// <summary>Waits until every time-out has passed, then returns what was recorded.</summary>
    private static string Outcome()
    {
        Frames(250);
        Assert.Null(AdvertisementHelper.CurrentProcessingAdService);
        Assert.False(AdvertisementHelper.IsAttemptingToShowAd);
        var heard = string.Join(", ", s_heard);
        s_heard.Clear();
        return heard;
    }

    [Fact]
    public void AShowWaitsForThePreloadBeforeIt()
    {
        Register();
        AdvertisementHelper.PreLoadInterstitial("Menu");
        Show();
        Assert.Equal("A loads, preload True, A shows, success", Outcome());
        Assert.Equal(1, SaveManager.Instance.Load("VIDEO_WATCHED_COUNT", 0));
    }

    [Fact]
    public void APreloadIsRefusedOrAllowedLikeTheShowAfterIt()
    {
        Register(entry: """, "PaidFrequency": 2""");
        for (var attempt = 0; attempt < 2; attempt++)
        {
            AdvertisementHelper.PreLoadInterstitial("Menu");
            Show();
        }

        Assert.Equal("preload False, failure, A loads, preload True, A shows, success", Outcome());
    }

    [Theory]
    [InlineData("""PaidFrequency": 2""")]
    [InlineData("""RequiredKeys": {"Absent": true}""")]
    public void OnlyWhatMayBeShownIsPreloaded(string rule)
    {
        Register(
            entry: $$""", "{{rule}}}, {"Location": "Menu", "Enabled": true, "PaidFrequency": 1, "Type": "Interstitial" """
        );
        AdvertisementHelper.PreLoadInterstitial("Menu");
        Assert.Equal("A loads a poster, preload True", Outcome());
    }

    [Theory]
    [InlineData("silent")]
    [InlineData("chatty")]
    [InlineData("failing twice")]
    [InlineData("throwing")]
    public void AServiceThatDoesNotShowIsFollowedByTheNextAndTheRequestEndsOnce(string manner)
    {
        Configure("""{"Enabled": true, "ListOfAdServices": ["a", "missing", "b"]}""");
        Register();
        Register("B");
        s_display = (handler, listener) =>
        {
            switch (manner)
            {
                case "chatty":
                    listener.SendServiceStatus(AdvertisementServiceStatus.AdStatusCheck);
                    break;
                case "failing twice":
                    handler.AdShowFailed();
                    handler.AdShowFailed();
                    break;
                case "throwing":
                    throw new InvalidOperationException();
            }
        };
        Show();
        Assert.Equal("A shows, B shows, failure", Outcome());
    }

    [Fact]
    public void EachWaitingPreloadKeepsItsOwnRules()
    {
        Configure("""{"Enabled": true, "ListOfAdServices": ["a"], "CooldownIntervals": {"0": "60"}}""");
        Register();
        Show();
        Outcome();
        AdvertisementHelper.PreloadAdvertisement("Menu", ignorePlaytimeTimer: true);
        AdvertisementHelper.PreloadAdvertisement("Menu", ignorePlaytimeTimer: true);
        AdvertisementHelper.PreloadAdvertisement("Menu", ignorePlaytimeTimer: false);
        Assert.Equal("A loads, preload True, A loads, preload False, preload True", Outcome());
    }

    [Theory]
    [InlineData("", "", 0)]
    [InlineData("", """, "Enabled": false, "InterstitialsFirstRun": false""", 1 | 4)]
    [InlineData("", """, "MinutesBeforeFirstAd": 1""", 8)]
    [InlineData(""", "Enabled": "yes", "Location": 5""", "", 16)]
    [InlineData(""", "LocationPrefix": "Other" """, "", 32)]
    [InlineData(""", "PaidFrequency": 2""", "", 256)]
    [InlineData(""", "PaidFrequency": 0, "RequiredKeys": {"Absent": 1}""", "", 256)]
    [InlineData(""", "RequiredKeys": {"Absent": true}""", "", 1024)]
    [InlineData(""", "RequiredKeys": {"BIRTHYEAR": "2010"}""", "", 0)]
    public void EachRuleHasItsFlag(string entry, string service, int flags)
    {
        SaveManager.Instance.Save("BIRTHYEAR", 2010);
        Assert.Equal(flags, (int)Register("A", entry, service).CanShowInterstitial("Menu", "Prefix", 3, false));
    }

    [Theory]
    [InlineData("", 60)]
    [InlineData(""", "SecondsBetweenInterstitials": 90""", 90)]
    public void TheGapBetweenAdsHoldsEvenWhenTheClockIsSetBack(string entry, int gap)
    {
        Configure("""{"Enabled": true, "ListOfAdServices": ["a"], "CooldownIntervals": {"5": 90, "0": "60"}}""");
        Register(entry: entry);
        foreach (
            var (seconds, outcome) in new[]
            {
                (0, "A shows, success"),
                (gap - 1, "failure"),
                (-9999, "failure"),
                (gap, "A shows, success"),
            }
        )
        {
            SetClock(s_noon.AddSeconds(seconds));
            Show();
            Assert.Equal(outcome, Outcome());
        }
    }

    [Fact]
    public void TheDailyCapOfRewardsEndsAfterADay()
    {
        Register(entry: """, "Type": "Reward", "MaxAdsPerDay": 1""");
        Show();
        Show();
        Assert.Equal("A shows, success, failure", Outcome());
        ValidatedTime.UtcTime += TimeSpan.FromHours(25);
        Show();
        Assert.Equal("A shows, success", Outcome());
    }

    [Fact]
    public void AnUnknownTypeFailsWithoutHoldingUpTheMediator()
    {
        Register(entry: """, "Type": "Hologram" """);
        AdvertisementHelper.PreLoadInterstitial("Menu");
        Show();
        Assert.Equal("preload False, failure", Outcome());
    }

    [Fact]
    public void NothingIsLoadedOrShownAtADisabledLocation()
    {
        Configure("""{"Enabled": true, "ListOfAdServices": ["a"], "ListOfDisabledLocations": ["Menu"]}""");
        Register();
        AdvertisementHelper.PreLoadInterstitial("Menu");
        Show();
        Assert.Equal("preload False, failure", Outcome());
    }

    [Theory]
    [InlineData(0, "failure, failure")]
    [InlineData(1, "A shows, failure, failure")]
    public void AShowIsDroppedWhenItsViewHasGone(int frames, string outcome)
    {
        Register();
        s_display = static (_, _) => { };
        Show();
        Show();
        Frames(frames);
        Flow.TriggerAction("LIST");
        Assert.Equal(outcome, Outcome());
        Assert.Equal(1, SaveManager.Instance.Load("Menu", 0));
    }

    [Theory]
    [InlineData("A")]
    [InlineData("B")]
    public void AVisibleAdIsNotDisturbedByAPreloadThatNobodyAnswers(string silent)
    {
        Configure("""{"Enabled": true, "ListOfAdServices": ["a", "b"]}""");
        Register();
        Register("B");
        s_load = static _ => { };
        AdHandler? shown = null;
        s_display = (handler, listener) =>
        {
            shown = handler;
            handler.PauseAudio();
            listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayed);
        };
        Show();
        AdvertisementHelper.PreloadService(silent, static result => s_heard.Add($"preloaded {result}"));
        Frames(250);

        Assert.True(VoiceoverManager.Instance.IsPaused);
        Assert.Equal(1, SaveManager.Instance.Load("VIDEO_WATCHED_COUNT", 0));
        shown!.AdShowSuccess();
        Assert.Equal($"A shows, {silent} loads, preloaded False, success", Outcome());
    }

    [Fact]
    public void AServiceThatIsSwitchedOffHoldsUpNoOther()
    {
        Configure("""{"Enabled": true, "ListOfAdServices": ["a", "b"]}""");
        AdvertisementHelper.AdvertisementsReady += static () => s_heard.Add("ready");
        var (first, last) = ((Service)Register(), (Service)Register("B", service: """, "Enabled": false"""));
        first.Start();
        Assert.Empty(s_heard);
        last.Start();
        Assert.Equal(["ready"], s_heard);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnAdThatIsLoadedOnlyForItsShowIsDroppedLikewise(bool isViewGone)
    {
        Configure("""{"Enabled": true, "ListOfAdServices": ["a", "b"]}""");
        Register(service: """, "PreloadRequired": false""");
        Register("B");
        Show();
        if (isViewGone)
        {
            Flow.TriggerAction("LIST");
        }
        else
        {
            AdvertisementHelper.DropWaitingShows();
        }

        Assert.Equal("A loads, failure", Outcome());
    }

    [Fact]
    public void ASubscriberMayAskAgainAsItHearsOfARefusal()
    {
        Register();
        AdvertisementHelper.OnAdFailure += Show;
        AdvertisementHelper.ShowInterstitial("Parent", 0, "");
        Assert.Equal("failure, A shows, success", Outcome());
    }

    [Theory]
    [InlineData("cycle", "B")]
    [InlineData("nonsense", "A")]
    public void ServicesTakeTurnsOnlyInACycle(string order, string second)
    {
        Configure($$"""{"Enabled": true, "ListOfAdServices": ["a", "b"], "PriorityType": "{{order}}"}""");
        Register();
        Register("B");
        Show();
        Show();
        Assert.Equal($"A shows, success, {second} shows, success", Outcome());
    }

    [Fact]
    public void AParentsNoSurvivesTheServersYes()
    {
        Register();
        UserPreferences.AdvertisementsEnabled = false;
        Configure("""{"Enabled": true, "ListOfAdServices": ["a"], "AdulthoodAge": 16}""");
        Show();
        Assert.Equal("failure", Outcome());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlySoundThatTheAdPausedResumes(bool wasPaused)
    {
        Register();
        if (wasPaused)
        {
            AudioManager.Instance.PauseMusic();
        }

        s_display = static (handler, listener) =>
        {
            handler.PauseAudio();
            s_heard.Add($"paused {AudioManager.Instance.MusicPaused}");
            ShowAndClose(handler, listener);
        };
        Show();
        Assert.Equal("A shows, paused True, success", Outcome());
        Assert.Equal((wasPaused, false), (AudioManager.Instance.MusicPaused, VoiceoverManager.Instance.IsPaused));
    }

    [Fact]
    public void VoicesAndMusicWaitForTheEndOfAnAdThatOpensWithoutTheFocus()
    {
        Register();
        s_display = static (handler, listener) =>
        {
            Assert.False(VoiceoverManager.Instance.IsPaused || AudioManager.Instance.MusicPaused);
            Application.SetFocus(false);
            handler.PauseAudio();
            Application.SetFocus(true);
            s_heard.Add($"paused {VoiceoverManager.Instance.IsPaused && AudioManager.Instance.MusicPaused}");
            ShowAndClose(handler, listener);
        };
        Show();
        Assert.Equal("A shows, paused True, success", Outcome());
        Assert.False(VoiceoverManager.Instance.IsPaused || AudioManager.Instance.MusicPaused);
    }

    [Fact]
    public void AnAdThatOpensAfterItsTimeOutPausesNothing()
    {
        Register();
        AdHandler? late = null;
        s_display = (handler, _) => late = handler;
        Show();
        Assert.Equal("A shows, failure", Outcome());
        late!.PauseAudio();
        Assert.False(VoiceoverManager.Instance.IsPaused || AudioManager.Instance.MusicPaused);
    }

    [Fact]
    public void AResetEndsOneRequestAndTheOthersFollow()
    {
        Register();
        s_display = static (_, _) => { };
        Show();
        Show();
        Show();
        Frames(3);
        s_display = ShowAndClose;
        AdvertisementHelper.ResetAll();
        Configure("""{"Enabled": true, "ListOfAdServices": ["a"]}""");
        Assert.Equal("A shows, A shows, success, A shows, success", Outcome());
    }

    [Fact]
    public void AnotherCountryForgetsTheBirthYearOnce()
    {
        foreach (var (country, isKept) in new[] { ("FR", true), ("XX", true), ("US", false), ("US", true) })
        {
            SaveManager.Instance.Save("BIRTHYEAR", 2016);
            AdvertisementHelper.CheckCountryChange(country);
            Assert.Equal(!isKept, AdvertisementHelper.IsUnderage());
        }
    }

    [Fact]
    public void OneLoadedAdIsEnoughForALocationWithTwo()
    {
        Register(entry: """}, {"Location": "Menu", "Enabled": true, "PaidFrequency": 1, "Type": "Interstitial" """);
        Show();
        Assert.Equal("A shows, success", Outcome());
    }

    [Theory]
    [InlineData("\"AdvertisementWarningFrequency\": 2", "no yes no yes")]
    [InlineData("\"AdvertisementWarningShowOnce\": true", "yes no no no")]
    [InlineData("\"AdvertisementWarningEnabled\": false", "no no no no")]
    public void TheWarningComesAsOftenAsConfigured(string setting, string expected)
    {
        Configure($$"""{"Enabled": true, "AdvertisementWarningEnabled": true, {{setting}}}""");
        var warnings = Enumerable
            .Range(0, 4)
            .Select(static _ => AdvertisementHelper.ShouldShowAdvertisementWarning() ? "yes" : "no");
        Assert.Equal(expected, string.Join(' ', warnings));
    }

    [Theory]
    [InlineData("[]", "", "failure")]
    [InlineData("""["a"]""", "", "failure")]
    [InlineData("""["b"]""", "", "A shows, success")]
    [InlineData("[]", """, "IsWhiteListed": true""", "A shows, success")]
    public void AnAdAtOneLocationCanRuleOutAnother(string services, string entry, string outcome)
    {
        Configure(
            $$"""
            {"Enabled": true, "ListOfAdServices": ["a"], "ConditionalLocations": [
              {"LocationsCheckedForCondition": ["Map"], "SkipDisplayForTheseLocations": ["Menu"], "ServicesToCheck": {{services}}}]}
            """
        );
        Register(entry: entry + """}, {"Location": "Map", "Enabled": true, "PaidFrequency": 1""");
        Show();
        AdvertisementHelper.ShowInterstitial("Map", 0, "");
        Assert.Equal("A shows, success, A shows, success", Outcome());
        Show();
        Assert.Equal(outcome, Outcome());
    }

    [Fact]
    public void ATimedAdIsReadyOneIntervalOfGameTimeAfterAnAdWasClosed()
    {
        Configure("""{"Enabled": true, "ListOfAdServices": ["a"], "BaseTimedAdCooldown": 30}""");
        Register(entry: """}, {"Location": "TimedAd", "Enabled": true, "PaidFrequency": 1""");
        TimedAdService.Init();
        TimedAdService.TimedAdReady += static _ => throw new InvalidOperationException("ready");
        TimedAdService.TimedAdReady += s_heard.Add;
        Frames(400);
        Show();
        Assert.Equal("A shows, success", Outcome());
        Time.Scale = 0;
        Assert.Empty(Outcome());
        Time.Scale = 1;
        Assert.Equal("A loads, preload True, TimedAd", Outcome());
    }

    [Fact]
    public void ARefreshLoadsEachAdOnceAndThenEnds()
    {
        const string More = """}, {"Enabled": true, "PaidFrequency": 1""";
        var entries = $""", "Id": "one"{More}, "Location": "Map", "Id": "one"{More}, "Location": "End", "Id": "two" """;
        var service = Register(entry: entries);
        service.LoadAdIdsForCache();
        AdvertisementHelper.RefreshCache();
        service.CurrentInstance.CacheRefreshed += static (_, _) => throw new InvalidOperationException("refreshed");
        AdvertisementHelper.RefreshCache();
        Assert.True(AdvertisementHelper.IsCacheRefreshing());
        Assert.Equal("A loads, A loads", Outcome());
        Assert.False(AdvertisementHelper.IsCacheRefreshing());
    }

    [Fact]
    public void AnAdThatIsShownDuringARefreshIsTheOnlyOneAndCounts()
    {
        var service = Register(
            entry: """, "Id": "one"}, {"Location": "Menu", "Id": "two", "Enabled": true, "PaidFrequency": 1"""
        );
        service.LoadAdIdsForCache();
        s_load = static _ => { };
        AdvertisementHelper.RefreshCache();
        Show();
        Assert.Equal("A loads, A shows, success, A loads", Outcome());
    }

    [Fact]
    public void APreloadWithoutAnAnswerTimesOutAlthoughAnotherOneOfItsServiceEnds()
    {
        var service = Register();
        AdHandler? first = null;
        s_load = handler => first ??= handler;
        service.PreloadService(null);
        AdvertisementHelper.PreLoadInterstitial("Menu");
        Frames(3);
        first!.CacheSuccess("");
        Assert.Equal("A loads, A loads, preload False", Outcome());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ALoadIsNotOverWhenAnotherOneOfItsServiceFailsOrTimesOut(bool isFailing)
    {
        var service = Register();
        List<AdHandler> loads = [];
        s_load = loads.Add;
        service.PreloadService(null);
        Frames(50);
        AdvertisementHelper.PreLoadInterstitial("Menu");
        Frames(10);
        if (isFailing)
        {
            loads[0].CacheFailed("");
        }

        Frames(60);
        loads[1].CacheSuccess("");
        Assert.Equal("A loads, A loads, preload True", Outcome());
    }

    [Fact]
    public void AnAdStaysWhenTheOneBeforeItReportsItsEndAgain()
    {
        Register();
        List<AdHandler> shown = [];
        s_display = (handler, listener) =>
        {
            listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayed);
            shown.Add(handler);
        };
        Show();
        Frames(3);
        shown[0].AdShowSuccess();
        Frames(3);
        Show();
        Frames(3);
        shown[0].AdShowSuccess();
        Frames(3);
        Assert.True(AdvertisementHelper.IsAttemptingToShowAd);
        shown[1].AdShowSuccess();
        Assert.Equal("A shows, success, A shows, success", Outcome());
    }

    [Fact]
    public void AnAdThatNeverReportsItsEndCanBeEndedByForce()
    {
        var service = Register(entry: """, "Type": "Reward" """, service: """, "AdHandlerCleanupTimer": 5""");
        AdvertisementHelper.OnAdRewardResult += static (result, _) => s_heard.Add($"{result}");
        s_display = static (_, listener) => listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayed);
        Show();
        Frames(250);
        Assert.True(AdvertisementHelper.IsAdBeingDisplayed());
        service.TriggerTimedCleanUp();
        service.TriggerTimedCleanUp();
        Assert.Equal("A shows, RewardSucces, success", Outcome());
    }

    [Fact]
    public void AReleaseBuildComposesNoLine()
    {
        var count = 0;
        Application.IsDevelopmentBuild = false;
        AdvertisementConsole.LogMessage(AdvertisementConsole.eLevel.INFO, $"{++count}");
        Assert.Equal(0, count);
    }

    private sealed class Service : AdWrapper
    {
        public void Start()
        {
            OnResponseReceivedFromServer(Configuration);
            Initialize();
            SetInitComplete();
        }

        public override bool? IsVideoAdLoaded(AdConfig.AdEntry entry) => null;

        public override bool? IsRewardAdLoaded(AdConfig.AdEntry entry) => null;

        protected override void CreateInstance() => GetHandlerInstance<Handler>();

        protected override DynamicConfiguration GetWrapperConfiguration() =>
            DynamicConfiguration.Create<TavroNetworkHubConfiguration>();
    }

    private sealed class Handler : AdHandler
    {
        protected override void LoadInterstitialAd(string? id)
        {
            s_heard.Add($"{_service.ServiceName} loads a poster");
            s_load(this);
        }

        protected override void LoadVideoAd(string? id)
        {
            s_heard.Add($"{_service.ServiceName} loads");
            s_load(this);
        }

        protected override void CallService()
        {
            base.CallService();
            s_heard.Add($"{_service.ServiceName} shows");
            s_display(this, _listener);
        }
    }
}
