/*
 * Drives the hub button through the running game: which picture it shows and when that changes, in
 * which menus it appears, and what a tap leads to. Most tests begin with OpenTitle, which starts
 * the showcase, waits for the button and then for the textures of all configured apps. The static
 * properties look the button up afresh at each use, since the manager may remove or replace it
 * between two steps. The tests change shared state directly, such as the manager's configuration,
 * the save data and the advertisement helper. Dispose withdraws the canvas template that one test
 * registers.
 */
using System.Net;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Showcases;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game.Tests.Network;

public sealed class HubButtonTests : PlayTest
{
    /// <summary>
    /// The canvas test calls its own template "HubButton" as well, so this one path finds the
    /// button whichever template it was made from.
    /// </summary>
    private const string Button = "HubButton(Copy)";
    private const string Plate = Button + "/Hub";
    private const string CanvasTemplate = "Prefabs/CanvasButton";

    private static TavroNetworkHubButtonManager Manager => TavroNetworkHubButtonManager.Instance;

    /// <summary>
    /// Throws when no button is in the scene, so it is for use after WaitForButton and before
    /// anything that removes the button.
    /// </summary>
    private static Material Icon => Find(Button)!.GetComponent<TavroNetworkHubButton>()!.ButtonRendererMaterial!;

    /// <summary>
    /// The first three characters of the texture's name are the app's code, as in "BEE_Icon", which
    /// gives "BEE". That makes it comparable with the entries of Configuration.Apps.
    /// </summary>
    private static string ShownApp => Icon.MainTexture!.Name[..3];

    private static bool IsHubOpen => TavroNetworkHubAdService.MoreTavroHubIsShowing();

    [Fact]
    public void AsShippedThereIsNone()
    {
        StartGame();
        WaitForView(MAIN_MENU_VIEW_KEY);
        // Ten seconds give a button time to load. Without them, the assertion would hold merely
        // because nothing had arrived yet.
        Play(10);

        Assert.Null(Find(Button));
    }

    [Fact]
    public void ItRestsThenFlashesFromAppToApp()
    {
        var telemetry = TelemetryListener.Begin();
        OpenTitle();
        var first = Icon.MainTexture!;
        var apps = Manager.Configuration!.Apps;
        var position = apps.IndexOf(ShownApp);
        Assert.Equal("MainMenu", telemetry.Events["DisplayTNButton"]["location"]);

        // The picture has to rest for these 14.5 seconds and then change within the next one, so
        // the two steps together enclose the moment of the change.
        Play(14.5f);
        Assert.Same(first, Icon.MainTexture);
        // The remainder leads from the last app back to the first: with three apps and position 2,
        // (2 + 1) % 3 is 0.
        WaitUntil(() => ShownApp == apps[(position + 1) % apps.Count], 1);
        // The picture changes while the flash is bright. The value is read before time moves on,
        // because a second later it has faded to 0.
        Assert.InRange(Icon.GetFloat("_FlashAmount"), 0.6f, 0.7f);

        Play(1);
        Assert.Equal(0, Icon.GetFloat("_FlashAmount"));
        Assert.True(first.IsDestroyed);
        // The next change comes within five seconds, much sooner than the first, so the long rest
        // does not lie between each pair of apps.
        WaitUntil(() => ShownApp == apps[(position + 2) % apps.Count], 5);
        Assert.Empty(Errors);
    }

    [Fact]
    public void MaskAndOutlineAreDecodedAgainOnlyWhenOthersAreConfigured()
    {
        OpenTitle();
        // OpenTitle waits for the pictures of the apps. Mask and outline have addresses of their
        // own, so all texture addresses must be available before the icon is switched.
        Await(static () =>
            Manager.Configuration!.TextureUris.TrueForAll(
                CoreServices.Get<ICrossPromotionService>()!.MediaProvider!.IsAssetAvailable
            )
        );
        var (mask, outline) = SwitchIcon();
        // With an unchanged configuration, a second switch has to return the very same two
        // textures.
        Assert.Equal((mask, outline), SwitchIcon());

        // The mask now has the outline's address. The next switch must therefore bring a mask with
        // the outline's name and destroy the old one, while the outline, whose address is
        // unchanged, stays the same object.
        Manager.Configuration!.Mask = Manager.Configuration.Outline;
        var next = SwitchIcon();

        Play();
        Assert.Equal((outline.Name, outline), (next.Mask.Name, next.Outline));
        Assert.Equal((true, false), (mask.IsDestroyed, outline.IsDestroyed));

        // Moves on to the next app and then sets the status that swaps the picture. The textures
        // are read at once, with no frame in between.
        static (Texture Mask, Texture Outline) SwitchIcon()
        {
            var button = Find(Button)!.GetComponent<TavroNetworkHubButton>()!;
            button.SetNextImageIndex();
            button.SetCurrentStatus(TavroNetworkHubButtonService.TavroNetworkHubButtonStatus.SWITCH_ICON);
            return (Icon.GetTexture("_MaskTex")!, Icon.GetTexture("_OutlineTex")!);
        }
    }

    [Fact]
    public void OnACanvasItIsDrawnWithItsOwnMaterialAndFlashesToo()
    {
        OpenTitle();
        // This material belongs to the template. It starts without a main texture and without a
        // flash, and must still be so after the button has changed its icon, which shows that the
        // button draws with a material of its own.
        var shared = new Material("Zipvale/HubButton");
        shared.SetTexture("_OutlineTex", new Texture2D(1, 1));
        Resources.Register(CanvasTemplate, () => new CanvasHubButton(shared).Make("HubButton"));

        Manager.ShowTavroNetworkHubButton(MAIN_MENU_HUB_BUTTON_LOCATION, CanvasTemplate, null);
        WaitForButton();
        var first = ShownApp;
        // 84 is the size of the collider that CanvasHubButton builds.
        Assert.Equal(84, Manager.TavroNetworkHubButtonWidth, 0.01f);
        WaitUntil(() => ShownApp != first);

        Assert.InRange(Icon.GetFloat("_FlashAmount"), 0.6f, 0.7f);
        Assert.Equal((null, 0), (shared.MainTexture, shared.GetFloat("_FlashAmount")));

        // A picture of a single pixel fills the icon with one flat colour, so the drawn result can
        // be compared exactly.
        var (icon, red) = (new Texture2D(1, 1), new Color32(200, 0, 0));
        icon.SetPixels([red]);
        // Lets the flash fade first, because it would brighten the red that is read below.
        Play(1);
        Find(Button)!.GetComponent<TavroNetworkHubButton>()!.SetTextures(Icon, icon, null, null);
        UseGraphics(320, 180);
        Play();
        // Row 90 and column 160 are the middle of the 320 by 180 picture, where the template puts
        // its icon.
        Assert.Equal(red, Graphics.ReadPixels()[90 * 320 + 160]);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The first number is the index in Apps at which the button begins again after it was hidden,
    /// the second is the position found in the save data by then.
    /// </summary>
    [Theory]
    [InlineData("NoCycle", 0, 0)]
    [InlineData("SessionCycle", 1, 0)]
    [InlineData("ResumeCycle", 1, 1)]
    public void TheCycleTypeSaysWhereTheNextButtonBegins(string cycleType, int next, int saved)
    {
        OpenTitle();
        var button = Find(Button)!.GetComponent<TavroNetworkHubButton>()!;
        // The button may have moved on since the title opened. Loading the settings with NoCycle
        // first, and saving position 0, gives all three cases the same start.
        Manager.Configuration!.LoadFromJsonString("""{"CycleType": "NoCycle"}""");
        button.LoadCycleSettings();
        SaveManager.Instance.Save(TavroNetworkHubButton.AppPositionSaveKey, 0);
        Manager.Configuration.LoadFromJsonString($$"""{"CycleType": "{{cycleType}}"}""");

        button.LoadCycleSettings();
        button.SetNextImageIndex();
        // Hiding and loading the settings again stands for the next button. With ResumeCycle, the
        // index goes from 0 to 1, Hide saves the 1 and the reload begins there; with NoCycle it
        // begins at 0 again.
        button.Hide();
        button.LoadCycleSettings();

        Assert.Equal(Manager.Configuration.Apps[next], button.GetCurrentImage());
        Assert.Equal(saved, SaveManager.Instance.Load(TavroNetworkHubButton.AppPositionSaveKey, -1));

        button.SetNextImageIndex();
        // Quitting must save the position too, without a Hide. ResumeCycle has gone from 1 to 2 by
        // now, and 2 * 1 is 2; the other types leave the saved 0 alone.
        QuitGame();
        Assert.Equal(2 * saved, SaveManager.Instance.Load(TavroNetworkHubButton.AppPositionSaveKey, -1));
    }

    [Fact]
    public void ItOpensTheHubFromEveryPlaceAndNeverStaysBehind()
    {
        var telemetry = TelemetryListener.Begin();
        OpenTitle();
        VisitHub("MainMenu");
        Tap("Collection");
        WaitForView(CARD_COLLECTION_VIEW_KEY);
        VisitHub("CardCollection");
        Press(Key.Escape);
        WaitForView(MAIN_MENU_VIEW_KEY);
        WaitForButton();
        Tap("OnePlayer");
        WaitForView(PLAYER_SELECTION_VIEW_KEY);
        VisitHub("CharacterSelection");
        Play(1);
        Tap("Confirm");
        WaitUntil(() => CurrentViewKey != PLAYER_SELECTION_VIEW_KEY);
        Assert.Null(Find(Button));

        // The && binds before the ||: the wait ends once a tap on the rival has set the flow to
        // work, or when the race is already there.
        WaitUntil(() => TapIfShown("Rival") && Flow.IsBusy || CurrentViewKey == GAME_SCENE_VIEW_KEY);
        // Taps again in each round until the pause has really begun, because an early tap may have
        // no effect.
        WaitUntil(() => TapIfShown("Pause") && PauseManager.Instance.IsPaused);
        VisitHub("PauseMenu");
        Tap("Play");
        WaitUntil(() => !PauseManager.Instance.IsPaused);
        Assert.Null(Find(Button));
        Assert.Empty(Errors);

        // Goes from the button to the hub and back, and leaves the menu as it found it, with the
        // button visible, so that the calls can follow one another.
        void VisitHub(string location)
        {
            WaitForButton();
            Tap(Plate);
            // The short limit demands a hub that was loaded before the tap.
            WaitUntil(() => IsHubOpen, 0.1f);
            Assert.Equal(location, telemetry.Events["TavroNetworkHubButton.ButtonTapped"]["location"]);
            Press(Key.Escape);
            WaitUntil(() => !IsHubOpen);
            Play(0.5f);
            WaitForButton();
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AGateBeforeTheHubDecides(bool passes)
    {
        OpenTitle();
        Tap("OnePlayer");
        WaitForView(PLAYER_SELECTION_VIEW_KEY);
        WaitForButton();

        // The gate is switched on only at the tap, because each response of the server would switch it off again.
        Manager.TavroNetworkHubButtonTapped += static () => Manager.Configuration!.UseButtonAgeGate = true;
        Tap(Plate);
        WaitForView("MORE_APPS_BUTTON_VERIFICATION");
        Play(0.3f);
        Assert.False(IsHubOpen);

        var challenge = (IAnswerableChallenge)Flow.CurrentView!.GetComponent<AgeGate>()!.Challenge!;
        if (passes)
        {
            // The answer is spread into its characters, and each one taps its own key: a 7 taps
            // "Key7".
            Array.ForEach([.. challenge.Answer], digit => Tap($"Key{digit}"));
        }
        else
        {
            Press(Key.Escape);
        }

        // Passed or given up, the gate returns to the same view, since the hub lies over the view
        // and does not replace it. The two cases differ in IsHubOpen alone.
        WaitForView(PLAYER_SELECTION_VIEW_KEY);
        WaitForButton();
        Play(1);
        Assert.Equal((passes, PLAYER_SELECTION_VIEW_KEY), (IsHubOpen, CurrentViewKey));
        QuitGame();
    }

    [Fact]
    public void AHubThatCannotBeShownGivesTheMenuBack()
    {
        OpenTitle();
        AdvertisementHelper.CanShowAdvertisements = static () => false;

        Tap(Plate);
        Play(0.5f);

        Assert.False(IsHubOpen);
        Assert.NotNull(FindShown("OnePlayer"));
    }

    [Fact]
    public void AMenuMayRemoveTheButtonAsTheHubOpens()
    {
        OpenTitle();
        // The listener takes the button away while the hub is being opened by it, and the hub must
        // still appear without an error.
        Manager.TavroNetworkHubButtonOpening += static () => Manager.RemoveTavroNetworkHubButton(clearCache: true);
        Manager.OpenTavroNetworkHub();
        HubTest.PlayUntil(static () => IsHubOpen);
        Assert.Empty(Errors);
    }

    [Fact]
    public void ATapWhosePreloadFailedOpensNothingLater()
    {
        OpenTitle();
        // Advertisements are off just for the tap, so its preload fails. The load that
        // ShowHubButton starts afterwards can succeed, and must not be taken for the answer to
        // that old tap.
        AdvertisementHelper.AreAdvertisementsEnabled = false;
        Tap(Plate);
        AdvertisementHelper.AreAdvertisementsEnabled = true;

        Manager.ShowHubButton(MAIN_MENU_HUB_BUTTON_LOCATION, null);
        Play(1);

        Assert.False(IsHubOpen);
    }

    [Fact]
    public void ItGoesAndComesWithTheConnection()
    {
        OpenTitle();
        // Kept in a variable, because Icon can no longer be read once the button is gone.
        var icon = Icon.MainTexture!;

        TavroInternetReachability.Instance.NetworkReachability = (int)NetworkKind.None;
        Play(1);
        Assert.Null(Find(Button));
        Assert.True(icon.IsDestroyed);

        TavroInternetReachability.Instance.NetworkReachability = (int)NetworkKind.LocalNetwork;
        WaitForButton();
    }

    [Fact]
    public void ADamagedIconGivesWayToTheNext()
    {
        using var server = new PretendServer();
        // The download itself succeeds, but its content cannot be decoded as a picture. For other
        // requests, null leaves the answer to the pretend server.
        server.Override = static request =>
            request.RequestUri!.LocalPath.Contains("BEE_Icon")
                ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent("no picture") }
                : null;

        StartGame();
        WaitForButton();

        Assert.NotEqual("BEE", ShownApp);
    }

    public override void Dispose()
    {
        // Runs after each test, including those that registered no template.
        Resources.Withdraw(CanvasTemplate);
        base.Dispose();
    }

    private static void OpenTitle()
    {
        StartShowcase("HubButton");
        WaitForButton();
        // An app whose picture is missing is passed over, which would upset the order that the
        // tests expect.
        Await(static () => Manager.Configuration!.Apps.TrueForAll(Manager.IsTextureAvailable));
    }

    private static void WaitForButton() => HubTest.PlayUntil(static () => Manager.IsTavroNetworkHubButtonVisible());

    /// <summary>A hub button in the middle of an overlay canvas. It has to find its image by itself.</summary>
    private sealed class CanvasHubButton(Material material) : Template
    {
        public override void Build(SceneObject root)
        {
            var canvas = new SceneObject("Canvas", root.Transform, typeof(RectTransform));
            canvas.AddComponent<Canvas>().RenderMode = CanvasRenderMode.ScreenSpaceOverlay;
            var image = new SceneObject("Icon", canvas.Transform, typeof(RectTransform)).AddComponent<CanvasImage>();
            image.Material = material;
            var collider = root.AddComponent<BoxCollider2D>();
            collider.Size = new Vector2(84);

            // The components are all added before they are joined, because they refer to each
            // other: the panel needs the button, and the button needs the panel and the sparkle.
            var button = root.AddComponent<TavroNetworkHubButtonCanvas>();
            var panel = image.AddComponent<TavroNetworkHubButtonUIPanel>();
            var sparkle = root.AddComponent<TavroNetworkHubButtonCanvasSparkle>();
            (panel.HiddenPositionDiff, panel.ShouldHideOnStart) = (new Vector3(900, 0, 0), true);
            (panel._tavroNetworkHubButton, sparkle._imageRenderer) = (button, image);
            (button._button, button._buttonCollider2D) = (image.AddComponent<TavroNetworkHubButtonUI>(), collider);
            (button._tavroNetworkHubButtonUIPanel, button._tavroNetworkHubButtonUIEffect) = (panel, sparkle);
        }
    }
}
