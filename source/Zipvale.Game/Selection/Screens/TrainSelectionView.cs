using System.Globalization;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game;

/// <summary>
/// Base of the train selection for one player and for two: music, greeting, light, hub button and back button.
/// </summary>
public abstract class TrainSelectionView : BackButtonView
{
    protected const string ExitToRace = "race";

    private const string BufferFrom = "BUFFER_FROM";
    private const float StopwatchLength = 9999;

    internal UIButton? _backButton;
    internal AmbientLightController? _ambientLightController;

    private readonly Timer _durationTimer = new(StopwatchLength) { IsHandlingPauseManager = true };

    protected static GameStatusService Status => ApplicationServices.Instance.GameStatusService;

    /// <summary>Whether the race was left through its pause menu.</summary>
    protected bool TelemetryFromPause { get; private set; }

    /// <summary>Whether the previous screen was the race, perhaps with the transition view in between.</summary>
    protected bool IsAfterRace { get; private set; }

    /// <summary>Whether the choice is final and the next screen is about to open.</summary>
    protected bool IsLeaving { get; private set; }

    protected string SecondsSpent => ((int)_durationTimer.TimeSpent).ToString(CultureInfo.InvariantCulture);

    protected static string LastViewKey => FlowManager.Instance.LastActiveViewKey;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        HubButton.ReloadConfiguration();
        TelemetryFromPause = parameters?.ContainsKey(TELEMETRY_GAME_PAUSE_KEY) == true;
        IsAfterRace = LastViewKey == GAME_SCENE_VIEW_KEY || GetParameter(BufferFrom) is GAME_SCENE_VIEW_KEY;
        TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonOpening += OnHubOpening;
        TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonFinished += OnHubFinished;

        if (!AudioManager.Instance.IsPlayingMusic || LastViewKey == CARD_EVOLUTION_VIEW_KEY)
        {
            ApplicationServices.Instance.AudioService.PlayMusic(MAIN_MENU_MUSIC, fadeIn: true, forcePlay: true);
        }

        SetUpChoice();
        Greet();

        FitToBoxyScreen(_backButton);
        _backButton.OrNull()?.ButtonFiredResponse += OnBackButtonFired;
        FlowManager.Instance.ClearBackButtonAction();
        FlowManager.Instance.BackButtonReleased += OnBackButtonFired;

        _ambientLightController.OrNull()?.Initialize();
        ApplicationServices.Instance.TrainResourcesService.LoadAllTrainResources();
        HubButton.Show(CHARACTER_SELECT_HUB_BUTTON_LOCATION, Transform);
        if (IsAfterRace)
        {
            AdvertisementHelper.PreloadAdvertisement(AD_LOCATION_CHARACTER_SELECTION, ignorePlaytimeTimer: false);
            AdvertisementHelper.ShowAdvertisement(AD_LOCATION_CHARACTER_SELECTION, 0, "", ignoreTimers: false);
        }

        _durationTimer.Start();
    }

    protected override void Update()
    {
        base.Update();
        _durationTimer.Update();
    }

    protected override void OnFocusLost()
    {
        base.OnFocusLost();
        HubButton.Remove();
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        HubButton.ReloadConfiguration();
        HubButton.Show(CHARACTER_SELECT_HUB_BUTTON_LOCATION, Transform);
    }

    protected override void OnViewClosed()
    {
        // This must come before the base call, in which the next screen may already open and load its own trains.
        ApplicationServices.Instance.TrainResourcesService.UnloadAllTrainResources();
        _ambientLightController.OrNull()?.CleanUp();
        FlowManager.Instance.BackButtonReleased -= OnBackButtonFired;
        base.OnViewClosed();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!TavroNetworkHubButtonManager.IsInstanceNull)
        {
            TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonOpening -= OnHubOpening;
            TavroNetworkHubButtonManager.Instance.TavroNetworkHubButtonFinished -= OnHubFinished;
        }
    }

    /// <summary>Sets the game mode and builds the carousels.</summary>
    protected abstract void SetUpChoice();

    /// <summary>Called when the greeting has ended. From then on, the trains' names are spoken.</summary>
    protected abstract void EnableNameVOs();

    protected abstract void LogClosing(string exitReason);

    /// <summary>Does not change the appearance of the buttons.</summary>
    protected virtual void SetButtonsEnabled(bool isEnabled) => _backButton.OrNull()?.IsEnabled = isEnabled;

    /// <summary>
    /// Called when the choice is final; the back buttons then do nothing. The handler of the device's button is kept,
    /// because without one the button would trigger the view's default action.
    /// </summary>
    protected void BeginLeaving()
    {
        IsLeaving = true;
        AdvertisementHelper.DropWaitingShows();
        LogClosing(ExitToRace);
        _backButton.OrNull()?.SetEnabled(false);
        HubButton.Remove();
    }

    protected static string NameOf(ZVLCharacterScrollController? carousel) =>
        carousel.OrNull()?.TrainCard?.TrainID.ToString().ToLowerInvariant() ?? "";

    protected static string TierOf(ZVLCharacterScrollController? carousel) =>
        carousel.OrNull()?.TrainCard is { } train
            ? $"{ApplicationServices.Instance.CharactersService.CharacterDatas.GetData(train.TrainID)?.GetCurrentCharacterEvolution()}".ToLowerInvariant()
            : "";

    protected static string ScrollsOf(ZVLCharacterScrollController? carousel) =>
        (carousel.OrNull()?.NbScrolls ?? 0).ToString(CultureInfo.InvariantCulture);

    private void OnBackButtonFired()
    {
        if (!IsLeaving && !FlowManager.Instance.IsBusy && FlowManager.Instance.CurrentView == this)
        {
            LogClosing("back");
            FlowManager.Instance.TriggerAction(GO_TO_MAIN_MENU);
        }
    }

    private void Greet()
    {
        var hasNewFoil = CharactersService.GetFoilUpSellCharacterName().Length > 0;
        CustomVOController.StopAllVoiceOvers();
        CustomVOController.PlayVoiceOverQueuedOnce(
            hasNewFoil ? "CARD_EVOLUTION_FOIL_UPSELL" : "CHAR_SELECT_ACCESSED",
            _ =>
            {
                EnableNameVOs();
                if (hasNewFoil)
                {
                    SaveManager.Instance.Save(SavingManagerRelated.FOIL_UPSELL_CHARACTER_NAME, "");
                }
            }
        );
    }

    private void OnHubOpening() => SetButtonsEnabled(false);

    private void OnHubFinished() => SetButtonsEnabled(!IsLeaving);
}
