/*
 * Exercises launch and play time telemetry, the installed app records, the hub's campaign and
 * creative documents, store links and the whole start-up chain. Telemetry tests go through Launch,
 * which acts as one start of the game, and then read the static records that the services filled.
 * What must outlast a start passes through saved user data, so a second Launch shows what was
 * really stored. The chain tests set up their documents first, then start the client and finally
 * the initializers.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Network;

public class NetworkTests : Configuration.ServerTest
{
    /// <summary>
    /// Ends the previous run before the clock moves, then sets the device clock and the validated
    /// time to the same day. The profile is loaded before Initialize, and play time tracking starts
    /// last.
    /// </summary>
    private static void Launch(DateTime day)
    {
        Quit();
        SetClock(day, TimeZoneInfo.Utc);
        ValidatedTime.UtcTime = day;
        var service = new TavroNetworkService();
        service.LoadProfile();
        service.Initialize();
        PlayTimeTrackerEvents.Initialize();
    }

    /// <summary>
    /// Nests the initializers as the game's assets would: the outer one holds the network and the
    /// advertisement helper, whose one ad service is the hub.
    /// </summary>
    private static void StartChain() =>
        DataAsset
            .Create<TavroNetworkCrossPromotionInitializer>(static chain =>
            {
                chain._tavroNetworkInitializer = DataAsset.Create<TavroNetworkInitializer>();
                chain._advertisementHelperInitializer = DataAsset.Create<AdvertisementHelperInitializer>(
                    static mediator => mediator._adServices = [DataAsset.Create<TavroNetworkHubInitializer>()]
                );
            })
            .Initialize();

    /// <summary>
    /// From 20 December, 30 days lead to 19 January: a second day and month, but still the first
    /// period. Day 31 opens the second period. Three days back is another active day in the same
    /// month and period.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1, 1)]
    [InlineData(30, 2, 2, 1)]
    [InlineData(31, 2, 2, 2)]
    [InlineData(-3, 2, 1, 1)]
    public void ASecondLaunchCountsDaysMonthsAndPeriods(int daysLater, int days, int months, int periods)
    {
        var first = new DateTime(2029, 12, 20, 12, 0, 0, DateTimeKind.Utc);
        Launch(first);
        // The one update accounts for the expected play time of 1, which the second launch must
        // carry over.
        PlayTimeTrackerEvents.UpdatePlayTimeTelemetry();
        Launch(first.AddDays(daysLater));
        var record = PlayTimeTrackerEvents.PlayTimeTracking!;
        Assert.Equal(
            (1, days, months, periods),
            (record.TotalPlaytime, record.ActiveDays, record.ActiveCalendarMonths, record.Active30DayMonths)
        );
        // The install date stays that of the first launch, even when the second one has an earlier
        // clock.
        Assert.Equal(
            (2, "2029-12-20"),
            (TavroNetworkService.UserTelemetry!.TotalNbLaunch, TavroNetworkService.UserTelemetry.FirstTimeInstallDate)
        );
    }

    [Fact]
    public void TimeInTheBackgroundIsNoPlayTime()
    {
        const float Away = 300;
        Launch(new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc));
        using var tracker = new PlayTimeTracker(60);
        tracker.StartTimer();
        for (var i = 0; i < 5; i++)
        {
            Frames(30);
            // One frame of 300 just before the focus goes is the hard case: neither it nor the 600
            // frames without focus may count.
            Frame(Away);
            Application.SetFocus(false);
            Frames(600);
            Application.SetFocus(true);
        }

        Assert.Equal(0, PlayTimeTrackerEvents.PlayTimeTracking!.TotalPlaytime);
        // The loop left 5 x 30 = 150 ordinary frames in focus. With these 450 they make 600, by
        // which the total must have reached 1.
        Frames(450);
        Assert.Equal(1, PlayTimeTrackerEvents.PlayTimeTracking.TotalPlaytime);
    }

    /// <summary>
    /// Three kinds of damage: text that breaks off, valid JSON that is no object, and an object
    /// whose values have the wrong types.
    /// </summary>
    [Theory]
    [InlineData("{\"TotalNb")]
    [InlineData("[1]")]
    [InlineData("""{"TotalNbLaunch": "many", "ActiveDays": null}""")]
    public void DamagedRecordsStartAfresh(string text)
    {
        // Both texts must be stored before Launch, because that is where the records are read.
        UserDataManager.SaveString("TavroNetwork", text);
        UserDataManager.SaveString("PlayTimeTrackingTelemetry", text);
        Launch(new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc));
        Assert.Equal(
            (1, 1),
            (TavroNetworkService.UserTelemetry!.TotalNbLaunch, PlayTimeTrackerEvents.PlayTimeTracking!.ActiveDays)
        );
    }

    /// <summary>
    /// Without a package file the game still lists itself. With one, an unknown package is ignored,
    /// letter case does not matter, and ZVL comes first although its package is last.
    /// </summary>
    [Theory]
    [InlineData(null, "ZVL")]
    [InlineData("com.example.other\nCOM.TAVRO.HONEYHURRY\n" + Application.Identifier, "ZVL,BEE")]
    public void TheGameItselfIsAmongTheInstalledApps(string? packages, string apps)
    {
        if (packages is not null)
        {
            File.WriteAllText(Path.Combine(DataFolder, "installed-packages.txt"), packages);
        }

        Launch(new DateTime(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc));
        Assert.Equal(apps, TavroNetworkService.UserTelemetry!.ListOfInstalledApps);
        Assert.Equal("2030-01-01", TelemetryServiceManager.GetUserProperty("DATE_ZVL_INSTALL_PROXY"));
    }

    [Fact]
    public void AnAppIsMissedOnceAndFoundAgain()
    {
        // Each entry joins an install part and an uninstall part. Day 4 keeps the loss date of day
        // 3, so a missing app is dated once; day 5 renews the install date and keeps the old loss
        // date.
        foreach (
            var (day, isInstalled, entry) in new[]
            {
                (1, false, "NotInstalled_NotInstalled"),
                (2, true, "2030-01-02_Installed"),
                (3, false, "2030-01-02_2030-01-03"),
                (4, false, "2030-01-02_2030-01-03"),
                (5, true, "2030-01-05_2030-01-03"),
            }
        )
        {
            SetClock(new DateTime(2030, 1, day, 12, 0, 0, DateTimeKind.Utc), TimeZoneInfo.Utc);
            // Loading and saving in every round makes the stored string the carrier from one day
            // to the next.
            TavroNetworkAppInstallationStatus.Load();
            TavroNetworkTelemetry.UpdateAppInstallationStatus("BEE", isInstalled);
            TavroNetworkAppInstallationStatus.Save();
            Assert.Equal("BEE_" + entry, UserDataManager.LoadString("DATE_INSTALL_PROXY_UNINSTALL_PROXY"));
        }
    }

    /// <summary>
    /// QMX moves to the fifth place, or to the end of a shorter list. The installed BEE is dropped,
    /// or goes last when ShowInstalledApps is on.
    /// </summary>
    [Theory]
    [InlineData("A B QMX C D E", "", "A B C D QMX E")]
    [InlineData("A QMX B", "", "A B QMX")]
    [InlineData("BEE B C", "", "B C")]
    [InlineData("BEE B C", """, "ShowInstalledApps": true""", "B C BEE")]
    public void CampaignsOrderTheirApps(string apps, string switches, string shown)
    {
        Settings._isOffline = true;
        Launch(new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc));
        // Set after Launch, which fills in this list itself.
        TavroNetworkService.UserTelemetry!.ListOfInstalledApps = "ZVL,BEE";
        var campaigns = DynamicConfiguration.Create<TavroNetworkHubCampaignConfiguration>();
        // Replacing each blank with a quoted comma turns A B into two array elements. The campaign
        // without apps must give no location, or Single would fail.
        campaigns.LoadFromJsonString(
            $$"""{"Campaigns": {"Other": {}, "Hub": {"Apps": ["{{apps.Replace(" ", "\",\"")}}"]} }{{switches}} }"""
        );
        Assert.Equal(shown, string.Join(' ', Assert.Single(campaigns.Locations).Apps));
    }

    /// <summary>
    /// Low and Mid both list the country, and the earlier one wins with 180. If no tier matches,
    /// the address keeps its 720.
    /// </summary>
    [Theory]
    [InlineData(true, "ABC_Video_180.mkv")]
    [InlineData(false, "ABC_Video_720.mkv")]
    public void AFilmHasTheResolutionOfTheFirstTierWithThePlayersCountry(bool isListed, string film)
    {
        var countries = isListed ? $"[\"{DataServerClient.ClientCountryCode}\"]" : "[]";
        var creatives = DynamicConfiguration.Create<TavroNetworkCreativesConfiguration>();
        creatives.LoadFromJsonString(
            $$"""
            {"Tiers": {
              "Elsewhere": {"Resolution": "90", "Countries": ["??"]},
              "Low": {"Resolution": "180", "Countries": {{countries}}},
              "Mid": {"Resolution": "360", "Countries": {{countries}}} } }
            """
        );
        // This second document has no tiers, so those of the first must survive the load for the
        // film to become 180.
        creatives.LoadFromJsonString("""{"Creatives": {"ABC": {"VideoURI": [{"URI": "ABC_Video_720.mkv"}]}}}""");
        var films = TavroNetworkCreativesConfiguration.GetAppMetadata("ABC")!.VideoURIInfo;
        Assert.Equal(film, TavroNetworkCreativesConfiguration.AppMetadata.SetWeightSelectedURI(films));
    }

    /// <summary>
    /// Weights 300 and 100 share 1000 picks as 750 and 250. A weight of 0 is never picked, with a
    /// tolerance of 0 as well, and two zero weights pick neither.
    /// </summary>
    [Theory]
    [InlineData(300, 100, 750, 250)]
    [InlineData(0, 1, 0, 1000)]
    [InlineData(0, 0, 0, 0)]
    public void CreativesArePickedByTheirWeights(int weightOfA, int weightOfB, int picksOfA, int picksOfB)
    {
        var json = $$"""[{"URI": "a", "Weight": {{weightOfA}}}, {"URI": "b", "Weight": {{weightOfB}}}]""";
        var creatives = ConfigURIs.FromArrayList((ArrayList)TavroJson.JSONDecode(json)!);
        var picks = Enumerable.Range(0, 1000).Select(_ => creatives.GetRandomWeightedIndex()?.URI).ToList();
        Assert.Equal(picksOfA, picks.Count(static pick => pick == "a"), tolerance: picksOfA * 0.1);
        Assert.Equal(picksOfB, picks.Count(static pick => pick == "b"), tolerance: picksOfB * 0.2);
    }

    [Fact]
    public void AStorePageCarriesItsCampaignEscaped()
    {
        FrameworkSettings.Instance!.Settings =
        [
            DataAsset.Create<TavroNetworkSettings>(static settings =>
                settings._storeAddress = "https://store.example/details"
            ),
        ];
        new GooglePlay().OpenProductPage(
            "com.tavro.x",
            new()
            {
                ["utm_campaign"] = "TN_A&b=c",
                ["utm_medium"] = "Ico",
                ["utm_source"] = "Drawer",
            }
        );
        // Unescaped, the ampersand in the campaign would start a parameter of its own, so it must
        // become %26 and the equals sign %3D.
        Assert.Equal(
            "https://store.example/details?id=com.tavro.x&utm_campaign=TN_A%26b%3Dc&utm_medium=Ico&utm_source=Drawer",
            Assert.Single(Opened)
        );
    }

    [Fact]
    public void WithTheShippedDocumentsThereAreNoAds()
    {
        Settings._isOffline = true;
        StartClient();
        StartChain();
        // The chain has to finish even though advertisements are off, so being initialized and
        // being enabled are checked apart.
        Assert.True(AdvertisementHelper.Initialized && TavroNetworkService.IsReady);
        Assert.False(AdvertisementHelper.AreAdvertisementsEnabled);
        Assert.False(Assert.Single(AdvertisementHelper.RegisteredServices).Advertisement.Configuration.Enabled);
        Assert.Empty(TavroNetworkCreativesConfiguration.AppNames());
    }

    [Fact]
    public void WithAServerTheChainRunsUntilTheHubStarts()
    {
        Serve("AdvertisementHelper", """{"Enabled": true, "ListOfAdServices": ["CrossPromo"]}""");
        Serve("TavroNetworkHub", """{"Enabled": true, "InterstitialsFirstRun": false}""");
        StartServer();
        StartClient();
        PlayTimeTrackerEvents.Initialize();
        StartChain();
        // The chain needs running frames to go on, so each poll advances one before it looks for
        // the hub's service.
        Await(static () =>
        {
            Frame(0.05f);
            return TavroNetworkHubAdService.MoreTavroAdService is not null;
        });
        Assert.True(AdvertisementHelper.Initialized && AdvertisementHelper.AreAdvertisementsEnabled);
    }
}
