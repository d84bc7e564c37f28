using System.Net;
using System.Numerics;
using System.Text.Json.Nodes;
using Zipvale.Content.Start;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.GrownUps;
using Zipvale.Showcases;
using Zipvale.Workshop.Server;
using static Zipvale.Framework.CrossPromoController;

namespace Zipvale.Game.Tests.Network;

public sealed class LandingPageTests : GateTest
{
    private const string Page = "LANDING_PAGE";
    private const string KeptOnDisable = """ "DestroyCrossPromoOnDisable": false """;

    private readonly TelemetryListener _analytics = TelemetryListener.Begin();

    private static CrossPromoDrawer Tray => CrossPromoDrawer.Instance;

    private static ScrollItemController Row => Scenes.FindComponent<CrossPromoController>()!._scrollItemController;

    private static IEnumerable<string> Apps => Row.ScrollData!.ComponentList.Select(static item => item.ItemID);

    [Fact]
    public void AsShippedTheWayToTheTitlePassesNoLandingPage()
    {
        Preferences.SetInt(CrossPromoDrawer.LaunchCountKey, 5);
        StartGame();
        WaitForView("MAIN_MENU");

        Assert.DoesNotContain("CloseLandingPage", _analytics.Events.Keys);
        Assert.True(Tray.Configuration!.ShowAgeGate);
        Assert.Null(Find("Strip"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void WithAServerTheSecondLaunchShowsTheTrayWithoutGamesThatAreInstalledOrHaveNoIcon()
    {
        using var server = new PretendServer();
        server.Override = static request =>
            Path.GetFileName(request.RequestUri!.LocalPath) switch
            {
                "CUP_Icon_256.png" => new HttpResponseMessage(HttpStatusCode.NotFound),
                "DRG_Icon_256.png" => new HttpResponseMessage { Content = new StringContent("no picture") },
                _ => null,
            };
        StartGame();
        WaitForView("MAIN_MENU");
        PlayUntil(static () => Tray.Configuration!.Enabled && TavroNetworkCreativesConfiguration.AppNames().Count > 0);
        Assert.DoesNotContain("CloseLandingPage", _analytics.Events.Keys);
        CachePictures();
        QuitGame();

        File.WriteAllText(Path.Combine(DataFolder, "installed-packages.txt"), "com.tavro.honeyhurry");
        StartGame();
        WaitForView(Page);
        Play(0.5f);
        Assert.Equal(["HSE", "OCT", "PNT", "ROB", "RKT", "SNL", "SUB"], Apps);
        Assert.Equal("startOpen", _analytics.Events["DisplayCrossPromoDrawer"]["open_reason"]);
        Assert.Contains("LandingPageSession2", _analytics.Events.Keys);

        // Missing pictures are loaded when the page opens again; a damaged one has to be deleted first.
        server.Override = null;
        Await(() =>
        {
            Reopen();
            return Apps.Count() == 9;
        });
        Assert.All(
            Row.ItemContainers,
            static place => Assert.True(place.GetComponent<ItemContainer>()!.Item!.IsActive)
        );
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheSpacesBetweenTheIconsAreScaledWithTheTray()
    {
        OpenPage();
        Screen.Resize(1024, 768);
        Play(0.1f);
        Assert.Equal(0.75f, Row.Transform.WorldScale.X, 0.001f);
        Assert.Equal(7.5f, Row.PaddingPerItem, 0.001f);
    }

    [Fact]
    public void AnIconOpensItsStorePageOnlyThroughAGateEachTime()
    {
        OpenPage();
        TapIcon("HSE");
        WaitForView("AGE_GATE");
        Play(0.3f);
        Press(Key.Escape);
        WaitForView(Page);
        Assert.Equal("CANCELLED", _analytics.Events["CloseExitGate"]["close_reason"]);
        Assert.Empty(Opened);

        TapIcon("OCT");
        WaitForView("AGE_GATE");
        Play(1.5f);
        TapRightPicture();
        WaitForView(Page);
        Assert.Matches(
            @"details\?id=com\.tavro\.eightarms&utm_campaign=TN_ZVL_T\w{3}_P00_Ico_Dra_LandingPage&utm_medium=Ico&utm_source=Drawer$",
            Assert.Single(Opened)
        );
        Assert.Equal("5", _analytics.Events["OpenTNPromptDrawer"]["app_position"]);

        TapIcon("OCT");
        WaitForView("AGE_GATE");
        Play(0.3f);
        Press(Key.Escape);
        WaitForView(Page);
        Tap("Play");
        WaitForView("MAIN_MENU");
        var visit = _analytics.Events["CloseLandingPage"];
        Assert.Single(Opened);
        Assert.Equal(
            ("1", "OCT_Icon_256.png", "4,5,5", "10", "Play"),
            (
                visit["nb_icons_tapped"],
                visit["list_icons_tapped_details"],
                visit["position_game_tapped"],
                visit["nb_icons_displayed"],
                visit["close_reason"]
            )
        );
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheIconsDriftWithoutAllocatingAndADragTapsNone()
    {
        OpenPage();
        var start = ScreenPointOf(Icon("OCT"));
        FingerDown(start.X, start.Y);
        for (var step = 1; step <= 10; step++)
        {
            Play();
            FingerMove(start.X + step * 15, start.Y);
        }

        Play(0.2f);
        Assert.True(ScreenPointOf(Icon("OCT")).X > start.X + 100);
        FingerUp(start.X + 150, start.Y);
        Play(8);
        Assert.Equal(Page, CurrentViewKey);
        Assert.True(Row.IsScrolling);

        // Late responses may still allocate in the first rounds. In each round, an icon has time to leave and return.
        Scenes.FindComponent<FollowedServer>()!.IsEnabled = false;
        var allocated = long.MaxValue;
        for (var round = 0; round < 20 && allocated > 0; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Play(3);
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        }

        Assert.Equal(0, allocated);
    }

    [Fact]
    public void ALostConnectionTakesTheTrayAwayAndItComesBackClosed()
    {
        OpenPage();
        TavroInternetReachability.Instance.InternetIsReachableCallback("true");
        TavroInternetReachability.Instance.InternetIsReachableCallback("false");
        Play(0.5f);
        Assert.Null(Find("Tabs/Bottom"));
        Assert.Null(Find("Strip"));

        TavroInternetReachability.Instance.InternetIsReachableCallback("true");
        Play(20);
        Assert.Null(Find("Strip"));
        Tap("TabClosed");
        Assert.Equal(eState.SHOW, Tray.CurrentState);
        Assert.Equal("player", _analytics.Events["DisplayCrossPromoDrawer"]["open_reason"]);
    }

    [Theory]
    [InlineData("Play", true)]
    [InlineData("Escape", true)]
    [InlineData("Escape", false)]
    [InlineData("Minimise", true)]
    [InlineData("Minimise under the gate", true)]
    public void EveryWayOutLeadsToATitleWithMusicAndWithoutTheTray(string way, bool isDestroyed)
    {
        OpenPage();
        using var server = isDestroyed ? null : Serve(KeptOnDisable);
        switch (way)
        {
            case "Play":
                Tap("Play");
                break;
            case "Escape":
                Press(Key.Escape);
                break;
            case "Minimise":
                Minimise();
                break;
            default:
                TapIcon("HSE");
                WaitForView("AGE_GATE");
                Minimise();
                Play(0.3f);
                Press(Key.Escape);
                break;
        }

        WaitForView("MAIN_MENU");
        Play(1.5f);
        Assert.Equal(isDestroyed, CrossPromoDrawer.IsInstanceNull);
        Assert.Null(Find("Strip"));
        Assert.Null(Find("Tabs/Bottom"));
        Assert.True(AudioManager.Instance.HasLastingMusic);
        Assert.Equal(way.StartsWith('M') ? "CloseApp" : "Play", _analytics.Events["CloseLandingPage"]["close_reason"]);
        Assert.Empty(Opened);
        Assert.Empty(Errors);

        // Other screens may ask about the tray, and stop listening to it, after it was destroyed.
        Assert.Equal((false, !isDestroyed), (Tray.IsActive, Tray.IsVisible));
        Tray.TrayClosed -= Minimise;
        Assert.Equal(!isDestroyed, WayToTitle.HasLandingPage);

        static void Minimise()
        {
            Application.SetPaused(true);
            Application.SetPaused(false);
        }
    }

    [Fact]
    public void TheTrayStartsHiddenClosedOrOpenAsTheCountsSay()
    {
        OpenPage();
        const string Every2From3 = """ "TrayClosedUntilCount": 3, "TrayOpenFrequency": 2 """;
        (string Rules, int Launches, eState State)[] cases =
        [
            ("", 1, eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON),
            ("", 2, eState.SHOW),
            (Every2From3, 2, eState.HIDE_WITH_TRAY_BUTTON),
            (Every2From3, 4, eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON),
            (Every2From3, 5, eState.SHOW),
            (""" "FrequencyCountType": "GAME_LOOPS" """, 5, eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON),
            (""" "MaxCountTrayOpenPerSession": 1 """, 5, eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON),
            (""" "MaxCountTrayAvailablePerSession": 1 """, 5, eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON),
        ];
        foreach (var (rules, launches, state) in cases)
        {
            using var server = Serve($$"""{{KeptOnDisable}}, "Locations": { "LandingPage": { {{rules}} } }""");
            Tray.Disable();
            SaveManager.Instance.Save(CrossPromoDrawer.LaunchCountKey, launches);
            Tray.Enable("LandingPage");
            Assert.Equal((rules, launches, state), (rules, launches, Tray.CurrentState));
        }
    }

    [Fact]
    public void AHandlerMayCloseTheOpeningTrayAndOpenTheClosingOne()
    {
        OpenPage();
        using var server = Serve(KeptOnDisable);
        Tray.TrayClosed += Reenable;
        Tray.Disable();
        Play(1);
        Assert.True(Find("Strip")!.IsActive);

        Tray.TrayClosed -= Reenable;
        Tray.Disable();
        Tray.TrayOpened += Tray.Disable;
        Reenable();
        Play(1);
        Assert.Null(Find("Strip"));

        static void Reenable() => Tray.Enable(CrossPromoConfiguration.DefaultLocation);
    }

    [Fact]
    public void AHandlerMayCloseTheTrayThatOpensForTheFirstTime()
    {
        StartShowcase("LandingPage");
        Tray.TrayOpened += static () =>
            Scenes.FindComponent<CrossPromoController>()!.ChangeState(eState.HIDE_WITH_TRAY_BUTTON);
        WaitForView(Page);
        Play(1);
        Assert.Null(Find("Strip"));
    }

    [Fact]
    public void ScreensMayListenToTheTrayBeforeThereIsOne()
    {
        var opened = 0;
        StartShowcase("LandingPage");
        Tray.TrayOpened += () => opened++;
        WaitForView(Page);
        Play(0.5f);
        Assert.Equal(1, opened);
    }

    [Fact]
    public void ATrayThatIsEnabledAgainAsItClosesIsNotDestroyed()
    {
        OpenPage();
        Tray.TrayClosed += Reenable;
        Tray.Disable();
        Play(1);
        Assert.True(Find("Strip")?.IsActive);

        static void Reenable() => Tray.Enable(CrossPromoConfiguration.DefaultLocation);
    }

    [Fact]
    public void TheFirstOpeningIsReportedWithItsIcons()
    {
        OpenPage();
        Assert.Equal("10", _analytics.Events["DisplayCrossPromoDrawer"]["nb_icon_displayed"]);
    }

    [Fact]
    public void StripAndTabAreThereWhileTheySlide()
    {
        OpenPage();
        Tap("TabOpen");
        Play(0.4f);
        Tap("TabClosed");
        Play(0.1f);
        Tap("TabOpen");
        Play(0.05f);
        Assert.NotNull(Find("Strip"));
        Play(0.4f);
        Assert.Null(Find("Strip"));

        TavroInternetReachability.Instance.InternetIsReachableCallback("true");
        foreach (var isReachable in (string[])["false", "true", "false"])
        {
            TavroInternetReachability.Instance.InternetIsReachableCallback(isReachable);
            Play(0.1f);
            Assert.NotNull(Find("TabClosed"));
            Play(0.4f);
            Assert.Equal(isReachable == "true", Find("TabClosed") != null);
        }
    }

    [Fact]
    public void ATrayThatClosesAtOnceShowsTheTabOfTheClosedTray()
    {
        OpenPage();
        using var server = Serve($""" {KeptOnDisable}, "TrayPopUpTime": 0 """);
        Tray.Disable();
        Tray.Enable(CrossPromoConfiguration.DefaultLocation);
        Tap("Crosses/TakeBack");
        Play(0.1f);
        Assert.NotNull(Find("TabClosed"));
        Assert.Null(Find("TabOpen"));
        Assert.Null(Find("Strip"));
    }

    [Fact]
    public void ATrayThatAScreenHidesStaysHiddenWhenItsIconsArrive()
    {
        OpenPage();
        using (Serve(""" "AppDetails": [] """))
        {
            Reconnect();
            Assert.False(Tray.IsVisible);
        }

        Tray.SetVisible(false, instant: true);
        using var server = Serve("");
        Reconnect();
        Assert.False(Tray.IsVisible);
        Tray.SetVisible(true, instant: true);
        Play(1);
        Assert.NotNull(Find("Strip"));

        static void Reconnect()
        {
            TavroInternetReachability.Instance.InternetIsReachableCallback("false");
            TavroInternetReachability.Instance.InternetIsReachableCallback("true");
            Play(1);
        }
    }

    [Fact]
    public void AClosedTrayOpensByItselfWhereThatIsConfigured()
    {
        OpenPage();
        using var server = Serve(""" "AutoOpenTime": 2 """);
        Tap("Crosses/TakeBack");
        Play(1.8f);
        Assert.Equal(eState.HIDE_WITH_TRAY_BUTTON, Tray.CurrentState);
        Assert.Equal("player", _analytics.Events["CloseCrossPromoDrawer"]["close_reason"]);

        Play(0.3f);
        Assert.Equal(eState.SHOW, Tray.CurrentState);
        Assert.Equal("automatic", _analytics.Events["DisplayCrossPromoDrawer"]["open_reason"]);
    }

    [Fact]
    public void TheOpenSecondsAddUpAndAPauseUnderAStoreViewIsReportedAsSuch()
    {
        OpenPage();
        var store = new StoreInTheGame();
        TavroNetworkService.Distributor = store;
        Play(3);
        Tap("TabOpen");
        Play(2);
        Tap("TabClosed");
        Play(1.2f);

        var item = Icon("OCT").GetComponent<CrossPromoItem>()!;
        item.OpenProductPage(CrossPromoItem.eStoreLoading.PRELOAD_STORE);
        Assert.DoesNotContain("OpenTNPromptDrawer", _analytics.Events.Keys);
        item.OpenProductPage(CrossPromoItem.eStoreLoading.OPEN_PRELOADED_STORE);
        Application.SetPaused(true);
        Application.SetPaused(false);
        WaitForView("MAIN_MENU");

        var visit = _analytics.Events["CloseLandingPage"];
        Assert.Equal(("4", "PromptOpen"), (visit["duration"], visit["close_reason"]));
        Assert.Single(visit["campaign_name"].Split(','));
    }

    [Fact]
    public void APageThatIsToBeSkippedStaysWhiteAndMovesOnByItself()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        Flow.TriggerAction("GO_TO_CARD_COLLECTION");
        WaitForView("CARD_COLLECTION");

        // At start-up the game would not open a disabled page at all, so the test opens it from another screen.
        Flow.TriggerAction("GO_TO_LANDING_PAGE");
        WaitUntil(static () => Scenes.FindComponent<CrossPromoView>() != null);
        var page = Scenes.FindComponent<CrossPromoView>()!;
        WaitUntil(() =>
        {
            Assert.True(page == null || page._whiteScreenRenderer!.SharedMaterial!.Color.A == 1);
            Assert.Null(Scenes.FindComponent<CrossPromoController>());
            return CurrentViewKey == "MAIN_MENU" && !Flow.IsBusy;
        });

        Assert.Null(page._music!.Load);
        Assert.True(CrossPromoDrawer.IsInstanceNull);
        Assert.DoesNotContain("CrossPromo.CrossPromoScene.Impressions", _analytics.Events.Keys);
        Assert.Equal("false", _analytics.Events["CloseLandingPage"]["drawer_displayed"]);
        Assert.Empty(Errors);
    }

    [Fact]
    public void MusicThatFailsToLoadIsLoggedAndThePageGoesOnWithoutIt()
    {
        const string Broken = "Audio/Music/Broken";
        Resources.Register(Broken, static () => throw new InvalidDataException("It is no music."));
        try
        {
            StartShowcase("LandingPage");
            Scenes.Loaded += Spoil;
            PlayUntil(static () => CurrentViewKey == Page && !Flow.IsBusy);
            Play(0.5f);

            Assert.Contains(Errors, static error => error.StartsWith("Exception") && error.Contains("It is no music."));
            Assert.False(AudioManager.Instance.IsPlayingMusic);
            Assert.Equal(eState.SHOW, Tray.CurrentState);
            Tap("Play");
            WaitForView("MAIN_MENU");
        }
        finally
        {
            Scenes.Loaded -= Spoil;
            Resources.Withdraw(Broken);
        }

        static void Spoil(Scene scene) => Scenes.FindComponent<CrossPromoView>().OrNull()?._music = new(Broken);
    }

    [Fact]
    public void OpeningAgainDecodesAndBuildsNothing()
    {
        OpenPage();
        var (icon, picture) = (Icon("OCT"), Picture());
        for (var i = 0; i < 5; i++)
        {
            Reopen();
        }

        Assert.Same(icon, Icon("OCT"));
        Assert.Same(picture, Picture());
        Tap("Play");
        WaitForView("MAIN_MENU");
        Assert.True(picture == null);

        static Texture? Picture() => Icon("OCT").GetComponent<CrossPromoItem>()!._image!.SharedMaterial!.MainTexture;
    }

    [Fact]
    public void ATrainWhistlesWhenTappedAndKeepsItsShapeHoweverOften()
    {
        OpenPage();
        for (var i = 0; i < 5; i++)
        {
            Tap("VorenPlace");
            Play(0.1f);
        }

        Assert.True(AudioManager.Instance.IsSFXPlaying(AudioManager.FindSFX("Whistle_Voren")));
        Play(1);
        Assert.Equal(1, Find("VorenPlace/Body")!.Transform.LocalScale.Y, 3);
    }

    [Fact]
    public void RandomTouchesNeverLockThePage()
    {
        OpenPage();
        var dice = new Random(7);
        for (var touch = 0; touch < 400; touch++)
        {
            // Everywhere but on the play button, and mostly on the tray.
            var at = new Vector2(dice.Next(1280), touch % 4 == 0 ? dice.Next(400, 720) : dice.Next(500, 720));
            var to = dice.Next(3) == 0 ? at + new Vector2(dice.Next(-300, 300), 0) : at;
            FingerDown(at.X, at.Y, touch % 2);
            Play();
            FingerMove(to.X, to.Y, touch % 2);
            Play(dice.NextSingle() * 0.1f);
            FingerUp(to.X, to.Y, touch % 2);
            Play(dice.NextSingle() * 0.3f);
            if (CurrentViewKey == "AGE_GATE" && dice.Next(4) == 0)
            {
                Press(Key.Escape);
            }

            if (dice.Next(40) == 0)
            {
                TavroInternetReachability.Instance.InternetIsReachableCallback("false");
                Play(dice.NextSingle() * 0.4f);
                TavroInternetReachability.Instance.InternetIsReachableCallback("true");
            }
        }

        WaitUntil(static () =>
        {
            Press(Key.Escape);
            return CurrentViewKey is not ("AGE_GATE" or Page);
        });
        WaitForView("MAIN_MENU");
        Assert.Empty(Errors);
    }

    /// <summary>Plays until the condition holds, however many frames a worker thread needs for it.</summary>
    private static void PlayUntil(Func<bool> holds) =>
        Await(() =>
        {
            Play();
            return holds();
        });

    private static void CachePictures()
    {
        Tray.Configuration!.ReloadOverrides();
        var missing = 0;
        foreach (var uri in Tray.Configuration.TextureUris)
        {
            missing++;
            CoreServices.Get<ICrossPromotionService>()!.MediaProvider!.Download(uri, () => missing--);
        }

        PlayUntil(() => missing == 0);
    }

    /// <summary>Serves the tray's document with some members replaced, and waits until the game has it.</summary>
    private static PretendServer Serve(string members)
    {
        var folder = Directory.CreateDirectory(Path.Combine(DataFolder, "documents")).FullName;
        foreach (var usual in Directory.GetFiles(new ServerOptions("").Documents!))
        {
            File.Copy(usual, Path.Combine(folder, Path.GetFileName(usual)), overwrite: true);
        }

        var file = Path.Combine(folder, CrossPromoConfiguration.ConfigFileName + ".json");
        var document = JsonNode.Parse(File.ReadAllText(file))!;
        foreach (var (name, value) in JsonNode.Parse($"{{ {members} }}")!.AsObject())
        {
            document[name] = value!.DeepClone();
        }

        document["ProviderToken"] = members;
        File.WriteAllText(file, document.ToJsonString());
        var server = new PretendServer(folder);
        PlayUntil(() => Tray.Configuration!.ProviderToken == members);
        return server;
    }

    private static SceneObject Icon(string app) => Row.ScrollData!.GetScrollDataItemItemByItemID(app)!.ToBeDisplayed!;

    private static void TapIcon(string app)
    {
        // Without this pause, the tap would count as the second half of a double tap.
        Play(0.5f);
        Tap(Icon(app));
    }

    private void OpenPage()
    {
        StartShowcase("LandingPage");
        PlayUntil(static () => CurrentViewKey == Page && !Flow.IsBusy);
        Play(0.5f);
    }

    private void Reopen()
    {
        Tap("TabOpen");
        Play(0.4f);
        Tap("TabClosed");
        Play(0.4f);
    }
}
