/*
 * Checks the hub from opening to closing in its three forms: icons, poster and film. The tests
 * start the game with StartServed, open a hub, leave it or pass its gate, and then look at what
 * the game got back, which addresses were opened and what was reported. Spoil, LoseNetwork and
 * Minimise bring about the outside trouble. Spoil has to come before StartServed, so that the
 * first download is already affected. Much of the state is shared by the whole game, so the order
 * of steps within a test matters.
 */
using System.Net;
using System.Web;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Workshop.Server;

namespace Zipvale.Game.Tests.Network;

public sealed class HubTests : HubTest
{
    [Theory]
    [InlineData(Icons, 1280, 720)]
    [InlineData(Poster, 1024, 768)]
    [InlineData(Film, 1280, 720)]
    [InlineData(Film, 720, 1600)]
    public void EveryWayOutGivesBackCamerasTouchesBackButtonAndSound(string kind, int width, int height)
    {
        // The size is set before the game starts, because a change of shape closes an open hub.
        Screen.Resize(width, height);
        StartServed();
        // A copy, since the list of cameras changes while a hub is open and is compared with this
        // one afterwards.
        var cameras = Camera.All.ToList();
        // The icons have no Play button, so they use Close twice. The last two ways leave while a
        // gate is open or still loading.
        Action[] waysOut =
        [
            () => Tap("WaysOut/Close"),
            () => Tap(kind == Icons ? "WaysOut/Close" : "WaysOut/Play"),
            static () => Press(Key.Escape),
            Minimise,
            LoseNetwork,
            () =>
            {
                OpenGate();
                Minimise();
            },
            () =>
            {
                // The network is lost while the gate is still loading.
                Tap(kind == Icons ? "Grid/App(Copy)" : "Sections/Download");
                LoseNetwork();
            },
        ];
        foreach (var leave in waysOut)
        {
            Open(kind);
            // A film offers its ways out only after a delay, so it runs for three seconds first.
            Play(kind == Film ? 3 : 0);
            // A film leaves its own camera as the only one. The other hubs add theirs to those of
            // the game, so two cameras become three.
            Assert.Equal(kind == Film ? 1 : cameras.Count + 1, Camera.All.Count);
            // The poster is the one hub under which the music plays on.
            Assert.Equal(kind != Poster, AudioManager.Instance.MusicPaused);

            leave();
            Play(0.2f);
            WaitForView("MAIN_MENU", 2);

            Assert.False(IsShowing);
            Assert.Equal(cameras, Camera.All);
            Assert.True(
                AudioManager.Instance is { ShouldHandleFocusChange: true, MusicPaused: false, IsPlayingMusic: true }
            );
            Assert.False(VoiceoverManager.Instance.IsPaused);
            // Shows that the back button belongs to the game again: the first press must bring up
            // a dialog, and the second closes it.
            Press(Key.Escape);
            WaitUntil(static () => Flow.CurrentView is DialogPromptView && !Flow.IsBusy, 2);
            Press(Key.Escape);
            WaitForView("MAIN_MENU", 2);

            // The title plays its intro again.
            Play(4);
        }

        // After all the ways out, a touch must still reach the menu.
        Tap("OnePlayer");
        WaitUntil(static () => CurrentViewKey != "MAIN_MENU", 5);
        Assert.Empty(Opened);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(Icons)]
    [InlineData(Poster)]
    public void AHubThatClosesBehindAnotherWindowLeavesSilence(string kind)
    {
        StartServed();
        Open(kind);
        // The hub closes while the game has no focus. Its end must not start the music, which has
        // to wait until the focus returns.
        Application.SetFocus(false);
        LoseNetwork();
        Play(0.2f);
        Assert.False(IsShowing);
        Assert.DoesNotContain(Scenes.FindComponents<AudioSource>(), static source => source.IsPlaying);

        Application.SetFocus(true);
        Play(0.2f);
        Assert.True(AudioManager.Instance is { MusicPaused: false, IsPlayingMusic: true });
    }

    [Fact]
    public void AHubEndsProperlyAlthoughAListenerFails()
    {
        StartServed();
        PlayUntil(static () => IsIdle && !Flow.IsBusy);
        // Throws at each change of status, so the hub has to release the ad slot and the music in
        // spite of a failing listener.
        TavroNetworkHubAdService.HubAdStatusUpdated += static status =>
            throw new InvalidOperationException($"{status}");
        Open(Icons);

        Press(Key.Escape);
        Play(1);
        Assert.Equal((false, true, false), (IsShowing, IsIdle, AudioManager.Instance.MusicPaused));
    }

    [Fact]
    public void AHubThatTheChildOpenedIsNoAdAlthoughOneCameFirst()
    {
        var analytics = TelemetryListener.Begin();
        StartServed();
        // Both are asked for without a wait between them. The loop then expects the poster first
        // and, once it is closed, the hub of the button.
        Ask(Poster);
        TavroNetworkHubButtonManager.Instance.OpenTavroNetworkHub();
        foreach (var opened in new[] { "OpenInterstitial", "OpenHub" })
        {
            PlayUntil(static () => IsShowing);
            Assert.Contains(opened, analytics.Events.Keys);
            Press(Key.Escape);
        }

        // Two hubs were shown, but just the poster counts as an ad.
        Assert.Equal("1", analytics.Properties["total_ads_seen"]);
    }

    [Fact]
    public void NothingOfTheGameAnswersUnderTheHub()
    {
        StartServed();
        // The points are taken while the menu is still free, and are used later when the hub
        // covers it.
        var (collection, play) = (ScreenPointOf(Find("Collection")!), ScreenPointOf(Find("OnePlayer")!));
        // The finger goes down on the menu's button before the hub opens and is lifted after it.
        // This press must not count as a tap.
        FingerDown(play.X, play.Y, finger: 1);
        Open(Poster);
        FingerUp(play.X, play.Y, finger: 1);
        Tap(collection);
        Play(2);

        Assert.True(IsShowing);
        Assert.Equal("MAIN_MENU", CurrentViewKey);
    }

    [Fact]
    public void AGateThatTheServerSwitchesOnAgainIsShownInTheRunningGame()
    {
        StartServed();
        var button = TavroNetworkHubButtonManager.Instance;
        // The button is shown while the gate is off, and the gate is switched on afterwards.
        // OpenGate gets its view only if the setting is looked up late enough to see this change.
        button.Configuration!.ShowExitGate = false;
        button.ShowHubButton(GameConstants.CARD_COLLECTION_HUB_BUTTON_LOCATION, null);
        button.Configuration.ShowExitGate = true;
        Open(Icons);

        OpenGate();
        Assert.Empty(Opened);
    }

    [Fact]
    public void AButtonThatIsShownWithoutARequestOpensTheHubOfItsLocation()
    {
        StartServed();
        var button = TavroNetworkHubButtonManager.Instance;
        // Without its cache, and shown directly instead of through ShowHubButton, the button has
        // no hub waiting for it. The request to open has to load one.
        button.RemoveTavroNetworkHubButton(clearCache: true);
        button.ShowTavroNetworkHubButton(GameConstants.CARD_COLLECTION_HUB_BUTTON_LOCATION, "", null);
        Open(Icons);
        Assert.True(IsShowing);
    }

    [Fact]
    public void AnAddressOpensOnlyAfterAPassedGateAndEachTapHasItsOwn()
    {
        var analytics = TelemetryListener.Begin();
        StartServed();
        Open(Icons);

        // The same app is tapped three times, and its gate ends by the back button on screen, by
        // the back key and by two wrong answers. None of them may open an address.
        OpenGate(3);
        Tap("ExitGate/Back");
        WaitForView("MAIN_MENU", 2);
        OpenGate(3);
        Press(Key.Escape);
        WaitForView("MAIN_MENU", 2);
        Assert.Equal("CANCELLED", analytics.Events["CloseExitGate"]["close_reason"]);
        OpenGate(3);
        // The second wrong answer closes the gate by itself, which the wait for the menu below
        // relies on.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            TapWrongShirt();
            Play(3);
        }

        WaitForView("MAIN_MENU", 2);
        Assert.Empty(Opened);

        foreach (var position in new[] { 3, 6 })
        {
            OpenGate(position);
            TapRightPicture();
            WaitForView("MAIN_MENU", 5);
        }

        // The tier depends on the locale of the machine that runs the test, so it is read and not
        // written out.
        var tier = TavroNetworkUser.PlayerTierByLocale;
        // The third app's address receives the campaign of the button. The sixth has an address of
        // its own, whose query must stay as it is.
        Assert.Equal(
            [
                $"?id=com.tavro.dragonpost&utm_campaign=TN_ZVL_{tier}_P00_Ico_But_HubButton&utm_medium=Ico&utm_source=Hub",
                "?id=com.tavro.paintpuddle&from=own-address",
            ],
            Opened.Select(static address => new Uri(address).Query)
        );
        Assert.True(IsShowing);
        Tap("WaysOut/Close");
        var closed = analytics.Events["CloseHub"];
        // The report names two campaigns, one for each gate that was passed, although there were
        // five taps.
        Assert.Equal(
            $"TN_ZVL_{tier}_P00_Ico_But_HubButton,DD_ZVL_{tier}_P00_Ico_But_HubButton",
            closed["campaign_name"]
        );
        // The five taps are the three given up and one passed on the third app, and one passed on
        // the sixth, hence "3,3,3,3,6".
        Assert.Equal(
            ["Player", "MainMenu", "10", "5", "3,3,3,3,6", "PNT", "PNT_Icon_256.png", "Play"],
            [
                analytics.Events["OpenHub"]["open_reason"],
                closed["entry_point_details"],
                closed["nb_icons_displayed"],
                closed["nb_download_tapped"],
                closed["position_game_tapped"],
                closed["list_download_tapped"],
                closed["list_creatives_tapped"],
                closed["close_reason"],
            ]
        );
        Assert.Equal(TavroNetworkHubWrapper.eHubTrigger.NONE, TavroNetworkHubWrapper.HubTrigger);
        Assert.Empty(Errors);
    }

    [Fact]
    public void AGateThatStaysOnItsOwnLayerIsNotCoveredByTheHub()
    {
        StartServed();
        var framework = FrameworkSettings.Instance!;
        // The settings are replaced before the film opens, so that its gate already works without
        // a change of layer.
        framework.Settings =
        [
            .. framework.Settings!,
            DataAsset.Create<TavroNetworkCrossPromotionSettings>(static settings =>
                settings._shouldRequestChangeLayer = false
            ),
        ];
        Open(Film);
        OpenGate();
        // The camera of the gate must be the last in the list, after that of the hub.
        Assert.Same(CameraManager.Instance.GUICamera, Camera.All[^1]);

        TapRightPicture();
        WaitForView("MAIN_MENU", 5);

        // Once the gate is passed, the film's camera is alone again.
        Assert.Same(HubScreen.HubCamera, Assert.Single(Camera.All));
        Assert.Single(Opened);
    }

    [Fact]
    public void AGateThatTheFlowRefusesLeavesTheHubInReach()
    {
        StartServed();
        Open(Icons);
        // Without its action, the flow cannot show the gate. The tap on the icon leads nowhere,
        // and the hub must still react to its Close button.
        Flow.FlowActions.Remove(AgeGateBuilder.DefaultFlowAction);

        Tap(ShownIcons[0].SceneObject);
        Tap("WaysOut/Close");

        Assert.False(IsShowing);
        Assert.Empty(Opened);
    }

    [Fact]
    public void PostersTakeTurnsAndReportTheirCreative()
    {
        var analytics = TelemetryListener.Begin();
        StartServed();
        TavroNetworkHubAdService.Configuration!.GetLocationByType("Interstitial")!.SuppressExitGate = true;
        Open(Poster);
        OpenGate();
        TapRightPicture();
        WaitForView("MAIN_MENU", 5);
        // The picture is tapped without a gate this time, and this tap supplies the second
        // address, which is read next.
        Tap("Sections/Creative");

        // With SuppressExitGate, one passed gate is enough for all taps until the hub closes.
        var query = HttpUtility.ParseQueryString(new Uri(Opened[1]).Query);
        Assert.EndsWith("_P00_Img_Int_Interstitial", query["utm_campaign"]);
        Assert.Equal("HubInterstitial", query["utm_source"]);
        Press(Key.Escape);
        Open(Poster);
        // The passed gate does not carry over to the next poster, so a gate must appear here
        // again.
        OpenGate();
        Minimise();

        var closed = analytics.Events["CloseInterstitial"];
        // The tap counts with its creative, but the gate was never passed, so the campaign stays
        // "NoTap" and no third address is opened.
        Assert.Equal(
            ["SUB_Popup", "1024.jpg", "2", "CloseApp", "NoTap", "False"],
            [
                closed["list_creatives_tapped"],
                closed["creative_format"],
                closed["position_number_session"],
                closed["close_reason"],
                closed["campaign_name"],
                closed["loaded_from_cache"],
            ]
        );
        Assert.Equal(2, Opened.Count);
    }

    [Fact]
    public void AFilmPlaysFromItsFileStandsStillUnderTheGateAndClosesOnlyAfterItsDelay()
    {
        StartServed();
        Open(Film);
        var player = HubScreen.GetComponentInChildren<TavroVideoPlayer>()!;
        // The back key is pressed before the delay is over and must be ignored. For the same
        // reason, there are no ways out to be found yet.
        Press(Key.Escape);
        Play(1);
        Assert.True(IsShowing);
        Assert.Null(Find("WaysOut"));
        Assert.True(player.Frame > 0);

        OpenGate();
        // Taken while the gate is open: the film must still be at this frame half a second later,
        // and move on after the gate is closed.
        var frame = player.Frame;
        Play(0.5f);
        Assert.Equal(frame, player.Frame);
        Press(Key.Escape);
        Play(0.5f);
        Assert.NotEqual(frame, player.Frame);

        WaitUntil(static () => Find("WaysOut") != null, 1);
        Tap("WaysOut/Play");
        Assert.False(IsShowing);
        // The film is fetched from the server once in the whole test, so playing and resuming it
        // make no further request.
        Assert.Single(Server.Asked, static path => path.EndsWith(".mkv", StringComparison.Ordinal));
        Assert.Empty(Errors);
    }

    [Fact]
    public void AFilmOverAGameThatStandsStillCanBeClosedAndGivesBackTheBackButton()
    {
        StartServed();
        // Counts the calls of the game's own back button handler. With the time scale at 0, the
        // film's delay must still run out. The first press then closes the hub and leaves the
        // count at 0, and the second reaches the handler.
        var presses = 0;
        (Time.Scale, Flow.BackButtonOverride) = (0, () => presses++);
        Open(Film);
        Play(3.5f);
        Press(Key.Escape);
        Assert.Equal((false, 0), (IsShowing, presses));
        Press(Key.Escape);
        Assert.Equal(1, presses);
    }

    [Fact]
    public void OtherAdsBringNoButtonToAHubThatCannotOpen()
    {
        StartServed();
        var (button, results) = (TavroNetworkHubButtonManager.Instance, new Dictionary<string, bool>());
        // Add throws on a location that is already there, so a second result for the same one
        // would be noticed as well.
        AdvertisementHelper.OnPreloadResult += (result, location) => results.Add(location, result);
        AdvertisementHelper.GetAdWrapper<TavroNetworkHubWrapper>()!.Configuration.InterstitialsFirstRun = true;
        // Takes away the campaigns of the hub button alone, so the poster can still be loaded.
        TavroNetworkHubAdService.Configuration!.Locations.RemoveAll(static campaign =>
            campaign.Locations.Contains(TavroNetworkHubButtonManager.HubButtonLocationName)
        );
        // The button and the hub loaded for it are both dropped, as otherwise the old hub could
        // still be used.
        button.RemoveTavroNetworkHubButton(clearCache: true);
        TavroNetworkHubAdService.ClearHubButtonAdCache();
        button.ShowHubButton("MainMenu", null);
        AdvertisementHelper.PreloadAdvertisement(Poster, ignorePlaytimeTimer: true);
        Await(() =>
        {
            Play();
            return results.Count == 2;
        });
        Play(1);
        // The button's location is the name of the menu with "HubButton" added. The success of the
        // poster must not be taken for that of the button.
        Assert.Equal((false, true), (results["MainMenuHubButton"], results[Poster]));
        Assert.False(button.IsTavroNetworkHubButtonVisible());
    }

    [Fact]
    public void TheGameStaysSilentUnderAFilmAlsoAfterAGate()
    {
        StartServed();
        Open(Film);
        OpenGate();
        // The gate is given up while the film goes on, and its end must not bring back the sound
        // of the game.
        Press(Key.Escape);
        Play(2);

        Assert.Equal(0, TestFilm.Run(20));
    }

    [Theory]
    [InlineData(Poster, "DRG_Popup", false)]
    [InlineData(Poster, "DRG_Popup", true)]
    [InlineData(Poster, "DRG_Icon", true)]
    [InlineData(Film, "DRG_Video", false)]
    [InlineData(Film, "DRG_Video", true)]
    public void AMissingOrDamagedCreativeMeansNoAdAndTheNextAppsTurn(string kind, string file, bool isDamaged)
    {
        // The file is spoilt before the start, so that no good copy of it can be fetched first.
        Spoil(file, isDamaged);
        StartServed();
        AdvertisementHelper.GetAdWrapper<TavroNetworkHubWrapper>()!.Configuration.InterstitialsFirstRun = true;

        // The game's screens also show the ad without waiting for the preload's result.
        AdvertisementHelper.PreloadAdvertisement(kind, ignorePlaytimeTimer: true);
        AdvertisementHelper.ShowAdvertisement(kind, 0, "", ignoreTimers: true);
        // Waits for either outcome, so a hub that appears by mistake fails at the assertion and
        // not by a timeout.
        PlayUntil(static () => IsIdle || IsShowing);
        Assert.False(IsShowing);

        // The second request must pass over the app with the spoilt file and show the one after
        // it.
        Open(kind);
        Assert.Equal("Down to", TextOf("Sections/Name"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void AFilmThatBreaksOffCanBeClosed()
    {
        StartServed();
        // Ask is used instead of Open, which would play on for a moment once the film is shown.
        Ask(Film);

        // The film must be damaged in this very frame, because the next one starts the decoder.
        Await(static () => IsShowing);
        var frames = HubScreen.GetComponentInChildren<VideoPlayer>()!.Clip!.Film.Frames;
        // The second frame gets bytes that are no picture, while the first stays whole, so the
        // film starts and then breaks off.
        frames[1] = frames[1] with { Jpeg = new byte[20] };
        PlayUntil(() => Errors.Any());

        // The film lasted no time worth mentioning, so its failure must bring up the Close button
        // without the usual delay.
        Tap("WaysOut/Close");

        Assert.False(IsShowing);
    }

    [Fact]
    public void AnAppWithoutItsIconIsLeftOutButKeepsItsNumberAndAnInstalledOneHasNone()
    {
        var analytics = TelemetryListener.Begin();
        // Written before the start, so that the app already counts as installed when the icons are
        // chosen.
        File.WriteAllText(Path.Combine(DataFolder, "installed-packages.txt"), "com.tavro.honeyhurry");
        Spoil("DRG_Icon", isDamaged: true);
        StartServed();
        Open(Icons);

        // Ten icons are shown when nothing is missing. One app has no icon and one is installed,
        // which leaves eight.
        Assert.Equal(8, ShownIcons.Count);
        Assert.Equal(640, ScreenPointOf(ShownIcons[6].SceneObject).X, 1f);
        // The second icon shown reports number 3, because the app left out before it keeps its
        // number. The installed app takes none, or the number would be higher.
        OpenGate(2);
        Assert.Equal(
            ("HSE", "3"),
            (analytics.Events["TapCTATNHub"]["app_name"], analytics.Events["TapCTATNHub"]["app_postion"])
        );
    }

    [Fact]
    public void WithoutAnyIconThereIsNoHub()
    {
        StartServed();
        // The icons were already downloaded at the start, so their files are overwritten on disk.
        // Clearing the cache then forces the hub to be built again from them.
        Array.ForEach(
            Directory.GetFiles(DataFolder, "*_Icon_256.png", SearchOption.AllDirectories),
            static icon => File.WriteAllText(icon, "?")
        );
        TavroNetworkHubAdService.ClearHubButtonAdCache();

        Ask(Icons);
        WaitUntil(static () => IsIdle, 1);

        Assert.False(IsShowing);
        // A hub that could not be built must leave the menu open to touches.
        Tap("OnePlayer");
        WaitUntil(static () => CurrentViewKey != "MAIN_MENU", 5);
    }

    [Fact]
    public void TheHubOpensWithinSixFramesOfTheTapAndDestroysItsPicturesWhenItCloses()
    {
        StartServed();
        // Ask is used because Open would wait without a limit. At 60 frames a second, 0.1 seconds
        // are six frames.
        Ask(Icons);
        WaitUntil(static () => IsShowing, 0.1f);
        Press(Key.Escape);

        foreach (var kind in new[] { Icons, Poster, Film })
        {
            Open(kind);
            // The textures are collected in a list while the hub is open, since its objects cannot
            // be searched after it has closed.
            var served = HubScreen
                .SceneObject.GetComponentsInChildren<CanvasImage>()
                .Where(static image =>
                    image.Name is "Icon" or "Header" or "Film"
                    || image.Transform.Parent!.Name == "Creative" && image.Name == "Picture"
                )
                .Select(static image => image.Sprite!.Texture)
                .ToList();
            Minimise();
            Play();

            // Guards the next assertion, which would also hold for an empty list.
            Assert.True(served.Count >= 3);
            Assert.All(served, static texture => Assert.True(texture.IsDestroyed));
        }
    }

    [Theory]
    [InlineData(Icons, "CloseHub")]
    [InlineData(Film, "CloseInterstitial")]
    public void AWindowThatChangesItsShapeClosesTheHubAndTheNextOneFitsIt(string kind, string closeEvent)
    {
        var analytics = TelemetryListener.Begin();
        StartServed();
        var cameras = Camera.All.ToList();
        Open(kind);

        // 1920 by 1080 is 16:9 and must leave the hub open, so a new size alone is no reason to
        // close. 1024 by 768 is 4:3, which is.
        Screen.Resize(1920, 1080);
        Play(0.1f);
        Assert.True(IsShowing);

        Screen.Resize(1024, 768);
        Play(0.1f);
        Assert.False(IsShowing);
        Assert.Equal("AspectRatioChange", analytics.Events[closeEvent]["close_reason"]);
        Assert.Equal(cameras, Camera.All);

        // The button's hub is built by now, but was never shown.
        PlayUntil(static () => IsIdle);
        // The window changes its shape again while the hub that is already built waits, and the
        // next one opened must fit the new shape.
        Screen.Resize(1600, 720);
        Play(0.1f);
        Open(kind);
        // Lets the delay of the film run out, so that its Close button is there.
        Play(3);
        Tap("WaysOut/Close");
        // The reason must be that of the last closing, not the change of shape reported before.
        Assert.Equal("Play", analytics.Events[closeEvent]["close_reason"]);
        Assert.Empty(Errors);
    }

    [Fact]
    public void AnAppCanHaveItsPosterWithoutTheMakersHeader()
    {
        StartServed();
        var creatives = DynamicConfiguration.Create<TavroNetworkCreativesConfiguration>();
        // The flag is put into the server's own document by replacing text. If the document were
        // spaced differently, nothing would be replaced and the first round below would fail.
        creatives.LoadFromJsonString(
            File.ReadAllText(Path.Combine(new ServerOptions("").Documents!, creatives.Key + ".json"))
                .Replace("\"DRG\": {", "\"DRG\": { \"HizaZorivBranding\": true,")
        );

        // The first poster is that of the changed app and has neither header nor blurb. The next
        // app's poster has both, and the label of the ad stays on each.
        foreach (var hasHeader in new[] { false, true })
        {
            Open(Poster);
            Assert.Equal(hasHeader, Find("Stage/Header")!.GetComponent<CanvasImage>()!.IsEnabled);
            Assert.Equal(hasHeader, Find("Stage/Blurb")!.GetComponent<CanvasImage>()!.IsEnabled);
            Assert.NotNull(Find("Stage/AdLabel"));
            Press(Key.Escape);
        }
    }

    [Fact]
    public void AFilmStandsStillUnderAStoreViewWhosePauseDoesNotCloseTheHub()
    {
        StartServed();
        var store = new StoreInTheGame();
        TavroNetworkService.Distributor = store;
        Open(Film);
        var player = HubScreen.GetComponentInChildren<TavroVideoPlayer>()!;

        OpenGate();
        TapRightPicture();
        WaitForView("MAIN_MENU", 5);
        // Pausing the application normally closes the hub, but not while the store's view is open
        // over it.
        Minimise();
        Play(0.3f);
        Assert.True(store.StoreViewActive && IsShowing && player.IsPaused);

        store.SetOpen(false);
        Play(0.3f);
        Assert.False(player.IsPaused);
        // The film must stop at once, as no frame is played between this call and the check.
        store.SetOpen(true);
        Assert.True(player.IsPaused);

        store.SetOpen(false);
        // With the store closed, the same pause does close the hub. The store's later signal then
        // comes after the film has gone and must cause no error.
        Minimise();
        Play();
        store.SetOpen(true);
        Assert.False(IsShowing);
        Assert.Empty(Errors);
    }

    [Fact]
    public void AFilmPlaysOnAfterAStorePageOutsideTheWindow()
    {
        StartServed();
        Open(Film);
        var player = HubScreen.GetComponentInChildren<TavroVideoPlayer>()!;
        OpenGate();
        // The focus goes and returns while the gate is open. The film must stay paused, because
        // the gate still holds it.
        Application.SetFocus(false);
        Application.SetFocus(true);
        Assert.True(player.IsPaused);

        TapRightPicture();
        WaitForView("MAIN_MENU", 5);
        // Stands for the store page coming to the front. With the gate gone, the focus is all that
        // holds the film, so it must play on when the focus returns.
        Application.SetFocus(false);
        Assert.True(player.IsPaused);
        Application.SetFocus(true);
        Assert.False(player.IsPaused);
    }

    /// <summary>
    /// Both calls come in the same frame, so a hub has to react to the pause itself and cannot wait
    /// for a later frame.
    /// </summary>
    private static void Minimise()
    {
        Application.SetPaused(true);
        Application.SetPaused(false);
    }

    /// <summary>
    /// The loss lasts long enough to be noticed. The network then returns, so that the test can
    /// load another hub afterwards.
    /// </summary>
    private static void LoseNetwork()
    {
        Internet.Reachability = NetworkKind.None;
        Play(0.1f);
        Internet.Reachability = NetworkKind.LocalNetwork;
    }

    /// <summary>
    /// A part of the name is enough: "DRG_Icon" matches whatever size and extension follow it.
    /// </summary>
    private static bool Asks(HttpRequestMessage request, string file) => request.RequestUri!.LocalPath.Contains(file);

    /// <summary>
    /// Sets the single override of the server, so a second call replaces the first. A damaged file
    /// comes with status 200 and a web page as its content, as from a network that wants a login,
    /// and a missing one gives 404.
    /// </summary>
    private void Spoil(string file, bool isDamaged) =>
        Server.Override = request =>
            !Asks(request, file) ? null
            : isDamaged ? new() { Content = new StringContent("<html>Sign in to this network</html>") }
            : new(HttpStatusCode.NotFound);
}
