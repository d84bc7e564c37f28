using System.Net;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Showcases;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game.Tests.Network;

public sealed class HubButtonTests : PlayTest
{
    private const string Button = "HubButton(Copy)";
    private const string Plate = Button + "/Hub";

    private static TavroNetworkHubButtonManager Manager => TavroNetworkHubButtonManager.Instance;

    private static Material Icon => Find(Button)!.GetComponent<TavroNetworkHubButton>()!.ButtonRendererMaterial!;

    private static string ShownApp => Icon.MainTexture!.Name[..3];

    private static bool IsHubOpen => TavroNetworkHubAdService.MoreTavroHubIsShowing();

    [Fact]
    public void AsShippedThereIsNone()
    {
        StartGame();
        WaitForView(MAIN_MENU_VIEW_KEY);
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

        Play(14.5f);
        Assert.Same(first, Icon.MainTexture);
        WaitUntil(() => ShownApp == apps[(position + 1) % apps.Count], 1);
        Assert.InRange(Icon.GetFloat("_FlashAmount"), 0.6f, 0.7f);

        Play(1);
        Assert.Equal(0, Icon.GetFloat("_FlashAmount"));
        Assert.True(first.IsDestroyed);
        WaitUntil(() => ShownApp == apps[(position + 2) % apps.Count], 5);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("NoCycle", 0, 0)]
    [InlineData("SessionCycle", 1, 0)]
    [InlineData("ResumeCycle", 1, 1)]
    public void TheCycleTypeSaysWhereTheNextButtonBegins(string cycleType, int next, int saved)
    {
        OpenTitle();
        var button = Find(Button)!.GetComponent<TavroNetworkHubButton>()!;
        Manager.Configuration!.LoadFromJsonString("""{"CycleType": "NoCycle"}""");
        button.LoadCycleSettings();
        SaveManager.Instance.Save(TavroNetworkHubButton.AppPositionSaveKey, 0);
        Manager.Configuration.LoadFromJsonString($$"""{"CycleType": "{{cycleType}}"}""");

        button.LoadCycleSettings();
        button.SetNextImageIndex();
        button.Hide();
        button.LoadCycleSettings();

        Assert.Equal(Manager.Configuration.Apps[next], button.GetCurrentImage());
        Assert.Equal(saved, SaveManager.Instance.Load(TavroNetworkHubButton.AppPositionSaveKey, -1));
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
        Tap("Confirm");
        WaitUntil(() => CurrentViewKey != PLAYER_SELECTION_VIEW_KEY);
        Assert.Null(Find(Button));

        WaitUntil(() => TapIfShown("Rival") && Flow.IsBusy || CurrentViewKey == GAME_SCENE_VIEW_KEY);
        WaitUntil(() => TapIfShown("Pause") && PauseManager.Instance.IsPaused);
        VisitHub("PauseMenu");
        Tap("Play");
        WaitUntil(() => !PauseManager.Instance.IsPaused);
        Assert.Null(Find(Button));
        Assert.Empty(Errors);

        void VisitHub(string location)
        {
            WaitForButton();
            Tap(Plate);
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

        // Each answer of the server would switch it off again.
        Manager.TavroNetworkHubButtonTapped += static () => Manager.Configuration!.UseButtonAgeGate = true;
        Tap(Plate);
        WaitForView("MORE_APPS_BUTTON_VERIFICATION");
        Play(0.3f);
        Assert.False(IsHubOpen);

        var challenge = (IAnswerableChallenge)Flow.CurrentView!.GetComponent<AgeGate>()!.Challenge!;
        if (passes)
        {
            Array.ForEach([.. challenge.Answer], digit => Tap($"Key{digit}"));
        }
        else
        {
            Press(Key.Escape);
        }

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
    public void ATapWhosePreloadFailedOpensNothingLater()
    {
        OpenTitle();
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
        server.Override = static request =>
            request.RequestUri!.LocalPath.Contains("BEE_Icon")
                ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent("no picture") }
                : null;

        StartGame();
        WaitForButton();

        Assert.NotEqual("BEE", ShownApp);
    }

    private static void OpenTitle()
    {
        StartShowcase("HubButton");
        WaitForButton();
        Await(static () => Manager.Configuration!.Apps.TrueForAll(Manager.IsTextureAvailable));
    }

    private static void WaitForButton() => HubTest.PlayUntil(static () => Manager.IsTavroNetworkHubButtonVisible());
}
