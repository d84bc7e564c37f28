/*
 * Carries the HUD into a pause and back. OnPauseButtonFired pauses the game, and OnPause swaps the
 * pause button for the menu. OnResumeButtonFired closes the menu and starts a countdown,
 * OnResumeCountdownDone lets the race go on, and OnResume brings the pause button back. The back
 * button's action changes along the way, and since the last call of SetBackButtonAction wins, the
 * order of the calls matters. The hub button follows the menu after a second, in a routine that
 * has to be stopped when the pause ends.
 */
using System.Collections;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

// Pausing, the pause menu, and the countdown that ends a pause.
public partial class GameUIService
{
    private const float HubButtonDelay = 1;

    internal Transform _singlePlayerPausePanelAnchor = null!;
    internal Transform _singlePlayerPausePanelSwitchAnchor = null!;
    internal Transform _multiplayerPausePanelAnchor = null!;
    internal Transform _pauseButtonPanelContainer = null!;
    internal EliteUIPanel _pauseButtonPanel = null!;
    internal UIButton _pauseButton = null!;
    internal PauseMenuController? _pauseMenuController;

    private bool _isHubButtonShowing;
    private StoppableRoutine? _hubButtonDelayShowRoutine;

    public PauseMenuController? PauseMenuController => _pauseMenuController.OrNull();

    /// <summary>Shows or hides the pause button. Once it is shown, the back button pauses, too.</summary>
    public void SetPauseButtonPanel(bool isEnabled)
    {
        Slide(_pauseButtonPanel, _pauseButton, isEnabled);
        _pauseButton.CancelButton();
        // Cleared here and not in the panel's callback, because a panel that is already hidden
        // sends none, and one that slides out sends it only at the end.
        if (!isEnabled)
        {
            SetBackButtonAction(null);
        }
    }

    public override void OnPause()
    {
        base.OnPause();
        PlayerOneRaceUI.Pause();
        PlayerTwoRaceUI.Pause();
        SetEventButtonsEnabled(false);
        // Outside a race no menu opens; only the player widgets and the event buttons are stopped.
        if (!IsRacing)
        {
            return;
        }

        // The race may be paused again during the countdown that ends a pause.
        _raceCountdown.Reset();
        // Hiding the panel clears the back button's action, and SetPauseUIStatus then sets a new
        // one. In the other order the back button would have no action while the menu is open.
        SetPauseButtonPanel(false);
        SetPauseUIStatus(true);
        StopHubButtonRoutine();
        // Not pausable, because the delay has to pass while the game is paused.
        _hubButtonDelayShowRoutine = new StoppableRoutine(this, ShowHubButtonLater(), isPausable: false);
    }

    public override void OnResume()
    {
        base.OnResume();
        PlayerOneRaceUI.Resume();
        PlayerTwoRaceUI.Resume();
        SetEventButtonsEnabled(true);
        if (!IsRacing)
        {
            return;
        }

        SetPauseButtonPanel(true);
        SetPauseUIStatus(false);
        RemoveHubButton();
        // SetPauseUIStatus has just given the back button the resume action, which must not
        // outlive the pause. A panel that already stands sends no callback when asked to show, so
        // the pause action is set here. One that is still sliding in gets it on arrival, through
        // OnPausePanelCallback.
        var isStanding = _pauseButtonPanel.CurrentStatus == EliteUIPanel.ePanelStatus.SHOWN;
        SetBackButtonAction(isStanding ? OnPauseButtonFired : null);
    }

    public void ScalePauseRestartButton() =>
        ScaleButton(ref _restartButtonFlashTweener, PauseMenuController?.PauseRestartButtonSP);

    public void ScalePauseCharacterSelectButton() =>
        ScaleButton(ref _characterSelectButtonFlashTweener, PauseMenuController?.PauseCharacterSelectButtonSP);

    public void ScalePauseResumeButton() =>
        ScaleButton(ref _quitOrMapSelectButtonFlashTweener, PauseMenuController?.PauseResumeButtonSP);

    public void ScaleSwitchScreenButton() =>
        ScaleButton(ref _switchControlsTweener, PauseMenuController?.PauseSwitchControlsButtonSP);

    private void OnPausePanelCallback(bool isHidden, EliteUIPanel panel)
    {
        if (!isHidden)
        {
            SetBackButtonAction(OnPauseButtonFired);
        }
    }

    private void OnPauseButtonFired()
    {
        // The button appears a frame before the race starts, and a pause then would have no menu to end it.
        if (!IsRacing)
        {
            return;
        }

        PauseManager.Instance.Pause();
        GameSceneServices.Instance!.OnPause();
        var race = GenericFunctions.GetGenericTelemetryData();
        // A race alone reports one train, and two players report both, joined by a comma. Other
        // modes report nothing.
        if (GameStatus.IsSinglePlayer || GameStatus.IsTwoPlayers)
        {
            var trains = GameStatus.IsSinglePlayer ? race.TrainPlayer1 : $"{race.TrainPlayer1},{race.TrainPlayer2}";
            Telemetry.Race_PauseTapped(race.GameMode.ToString(), trains);
        }

        // The flag limits the voice line and the four pulses to the first pause that finds it
        // unset.
        if (!FTUXUtilities.PlayedPauseMenuFTUX)
        {
            CustomVOController.PlayVoiceOver("FTUX_PAUSE_MENU", timerDelay: 5);
            FTUXUtilities.PlayedPauseMenuFTUX = true;
            ScalePauseCharacterSelectButton();
            ScalePauseRestartButton();
            ScalePauseResumeButton();
            ScaleSwitchScreenButton();
        }
    }

    private void SetPauseUIStatus(bool isActive)
    {
        // While the menu is open, the back button leaves for the character selection. Once the
        // menu closes, it resumes the race, until OnResume replaces that action.
        if (isActive)
        {
            PauseMenuController?.Show(sendTelemetry: true, _raceMeter.IsHumanLeading ? "first" : "second");
            SetBackButtonAction(OnCharacterSelectionButtonFired);
            _raceMeter.SetVisual(snap: true, 0);
        }
        else
        {
            PauseMenuController?.Hide();
            SetBackButtonAction(OnResumeButtonFired);
            ShowRaceMeter();
        }
    }

    /// <summary>The race stays paused until the countdown is over.</summary>
    private void OnResumeButtonFired()
    {
        RemoveHubButton();
        SetPauseUIStatus(false);
        _raceCountdown.StartCountdown(OnResumeCountdownDone, 0);
    }

    private void OnResumeCountdownDone()
    {
        // If the hub has opened during the countdown, the race stays paused. The countdown is
        // reset in either case.
        if (!_isHubButtonShowing)
        {
            PauseManager.Instance.Resume();
            GameSceneServices.Instance!.OnResume();
        }

        _raceCountdown.Reset();
    }

    /// <summary>Swaps the positions of the left and the right controls. Each train keeps its own controls.</summary>
    private void OnSwitchSinglePlayerControls()
    {
        if (!GameStatus.IsSinglePlayer)
        {
            return;
        }

        var (left, right) = (_leftPlayerControls.Transform, _rightPlayerControls.Transform);
        (left.Position, right.Position) = (right.Position, left.Position);
        (left.LocalScale, right.LocalScale) = (right.LocalScale, left.LocalScale);
        // Flipped before the two setup methods, because they read the preference to choose their
        // anchors. The refreshes come last, when the meter has its new place.
        ZVLUserPreferences.SwitchPlayerSideEnabled = !ZVLUserPreferences.SwitchPlayerSideEnabled;
        SetupPausePanel();
        SetupSinglePlayerBoostMeter();
        _singlePlayerBoostMeter.RefreshWidth();
        _raceMeter.RefreshPosition();
    }

    private void SetEventButtonsEnabled(bool isEnabled) =>
        _leftPlayerControls.EventButton.IsEnabled = _rightPlayerControls.EventButton.IsEnabled = isEnabled;

    private static IEnumerator ShowHubButtonLater()
    {
        yield return new WaitForSeconds(HubButtonDelay);
        TavroNetworkHubButtonManager.Instance.ShowHubButton("PauseMenu", null);
    }

    private void OnHubButtonOpening()
    {
        // Until the hub closes, this flag keeps a finished countdown from resuming the race, and
        // the menu's buttons take no presses.
        _isHubButtonShowing = true;
        PauseMenuController?.SetButtonsEnabled(false);
    }

    private void OnHubButtonClosed()
    {
        _isHubButtonShowing = false;
        PauseMenuController?.SetButtonsEnabled(true);
    }

    /// <summary>Also cancels a button that is about to be shown.</summary>
    private void RemoveHubButton()
    {
        // Stopped first, or a waiting routine could show the button after its removal.
        StopHubButtonRoutine();
        TavroNetworkHubButtonManager.Instance.RemoveTavroNetworkHubButton(clearCache: true);
    }

    private void StopHubButtonRoutine()
    {
        _hubButtonDelayShowRoutine?.Stop();
        _hubButtonDelayShowRoutine = null;
    }
}
