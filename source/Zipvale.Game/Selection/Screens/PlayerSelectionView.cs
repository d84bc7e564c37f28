using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;

namespace Zipvale.Game;

/// <summary>Train selection for one player. The mission map follows.</summary>
public sealed class PlayerSelectionView : TrainSelectionView
{
    /// <summary>The tag of the delayed call that opens the map.</summary>
    public const string MissionSelectionDelegate = "MissionSelection";

    /// <summary>Seconds before the map opens, in which the chosen train whistles.</summary>
    private const float ProceedDelay = 1;

    internal UIButton? _proceedButton;
    internal ZVLCharacterScrollController? _chrSelectScrollCtrl_iPhone;
    internal ZVLCharacterScrollController? _chrSelectScrollCtrl_iPad;
    internal ZVLCharacterScrollController? _chrSelectScrollCtrl;

    private bool _telemetryFromLost;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DelayCall.CancelWithTag(MissionSelectionDelegate);
    }

    protected override void SetUpChoice()
    {
        _telemetryFromLost = Parameters?.ContainsKey(TELEMETRY_GAME_LOST_KEY) == true;
        Status.GameMode = GameEnums.eGameModes.SINGLE_PLAYER;

        _chrSelectScrollCtrl = ChooseLayout(
            _chrSelectScrollCtrl_iPhone,
            _chrSelectScrollCtrl_iPad,
            _chrSelectScrollCtrl
        );
        if (_chrSelectScrollCtrl != null)
        {
            _chrSelectScrollCtrl.Initialize([]);
            _chrSelectScrollCtrl.OnButtonSwitch += SwitchButtons;
            _chrSelectScrollCtrl.OnSinglePlayerProceed += OnProceedButtonFired;
        }

        _proceedButton.OrNull()?.ButtonFiredResponse += OnProceedButtonFired;
    }

    protected override void EnableNameVOs() => _chrSelectScrollCtrl.OrNull()?.EnableVOs = true;

    protected override void SetButtonsEnabled(bool isEnabled)
    {
        base.SetButtonsEnabled(isEnabled);
        _proceedButton.OrNull()?.IsEnabled = isEnabled;
    }

    protected override void LogClosing(string exitReason) =>
        Telemetry.Close_single_race_screen(
            TelemetryFromPause ? "race_pause"
                : _telemetryFromLost ? "race_lost"
                : LastViewKey.ToLowerInvariant(),
            exitReason,
            SecondsSpent,
            NameOf(_chrSelectScrollCtrl),
            TierOf(_chrSelectScrollCtrl),
            ScrollsOf(_chrSelectScrollCtrl)
        );

    private void SwitchButtons() =>
        _proceedButton.OrNull()?.SceneObject.SetActive(_chrSelectScrollCtrl!.TrainCard is not null);

    private void OnProceedButtonFired()
    {
        // While the cards still spin to the first train, the tap would choose one that is passing.
        if (
            IsLeaving
            || _chrSelectScrollCtrl == null
            || !_chrSelectScrollCtrl.CanClickOnElements
            || _chrSelectScrollCtrl.TrainCard is not { } train
        )
        {
            return;
        }

        BeginLeaving();
        _chrSelectScrollCtrl.OnButtonSwitch -= SwitchButtons;
        _chrSelectScrollCtrl.OnSinglePlayerProceed -= OnProceedButtonFired;
        _chrSelectScrollCtrl.DisableScrolling();
        _proceedButton.OrNull()?.SetEnabled(false);
        _proceedButton.OrNull()?.SceneObject.SetActive(false);

        Status.TrainData1 = train;
        _chrSelectScrollCtrl.SaveScrollerIndexMemory();
        Telemetry.Character_SelectionSolo(train.TrainID.ToString());
        FirstPlaySteps.Log(GameEnums.eTelemetryFtuxSteps.CHARACTER_SELECTED);

        _chrSelectScrollCtrl.PlaySelectedTrainWhistle();
        DelayCall.BySeconds(
            ProceedDelay,
            static () =>
                FlowManager.Instance.TriggerAction(
                    GO_TO_MISSION_SELECTION,
                    new() { [MissionSelectionView.FROM_PLAYER_SELECTION_KEY] = true }
                ),
            MissionSelectionDelegate
        );
    }
}
