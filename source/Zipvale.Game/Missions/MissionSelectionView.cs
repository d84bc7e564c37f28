using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The screen of the mission map, for the train that the child has chosen.</summary>
public sealed class MissionSelectionView : BackButtonView
{
    public const string FROM_PLAYER_SELECTION_KEY = "FROM_PLAYER_SELECTION_KEY";
    public const string SHOULD_EVOLVE_CARD_KEY = "SHOULD_EVOLVE_CARD";

    internal MissionMap _missionMap = null!;
    internal UIButton? _backButton;

    private readonly Timer _timer = new(9999);
    private ZVLTrainDataItem _train = null!;

    public CloseMapTelemetryTracker CloseMapTelemetryTracker { get; } = new();

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        // The versus screen is still visible if a race failed to load.
        ApplicationServices.Instance.LoadingScreenService.Hide();
        FlowManager.Instance.ClearBackButtonAction();
        FlowManager.Instance.BackButtonReleased += OnBackButtonFired;
        _train = ApplicationServices.Instance.GameStatusService.TrainData1!;
        _timer.Start();
        CloseMapTelemetryTracker.Entry = FlowManager.Instance.LastActiveViewKey;
        if (_backButton != null)
        {
            _backButton.ButtonFiredResponse += OnBackButtonFired;
            FitToBoxyScreen(_backButton);
        }

        FirstPlaySteps.Log(GameEnums.eTelemetryFtuxSteps.MISSION_MAP_ACCESSED);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // The game may have been closed before it showed the card's new look.
        var shouldEvolveCard =
            GetParameter(SHOULD_EVOLVE_CARD_KEY) is true
            || SaveManager.Instance.ContainsKey(
                MissionMap.GetFormattedSaveKey(_train.TrainID, MissionMap.UnseenEvolutionKey)
            );
        if (!(shouldEvolveCard && FlowManager.Instance.LastActiveViewKey == GameConstants.PLAYER_SELECTION_VIEW_KEY))
        {
            ApplicationServices.Instance.AudioService.PlayMusic(
                GameConstants.MAIN_MENU_MUSIC,
                fadeIn: true,
                forcePlay: true
            );
        }

        _missionMap.Init(_train.TrainID, shouldEvolveCard);
        if (!shouldEvolveCard && Parameters?.ContainsKey(FROM_PLAYER_SELECTION_KEY) == true)
        {
            CustomVOController.PlayVoiceOverQueuedOnce("WORLD_MAP_ACCESSED");
        }
    }

    protected override void Update()
    {
        base.Update();
        _timer.Update();
    }

    public override void CloseView(Dictionary<string, object?>? parameters)
    {
        base.CloseView(parameters);
        CloseMapTelemetryTracker.SendEvent((int)_timer.TimeSpent);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.BackButtonReleased -= OnBackButtonFired;
        }

        _missionMap.OrNull()?.CleanUp();
    }

    private void OnBackButtonFired()
    {
        // Once a rival is chosen, the race is loading.
        if (RivalMissionIcon.IsMissionSelected || FlowManager.Instance.CurrentView != this)
        {
            return;
        }

        _missionMap.StopTimers();
        FlowManager.Instance.TriggerAction(GameConstants.GO_TO_PLAYER_SELECTION);
    }
}
