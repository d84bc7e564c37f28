/*
 * Ends a race on the screen and leads out of it. OnRaceEnd takes the driving controls away,
 * ShowWinnerText starts the text, balloons and confetti, and SetEndRaceUIStatus offers the buttons
 * that fit the result. The button handlers first call CloseOtherWaysOut and then raise the
 * matching event, so one choice locks out the others until Reset enables the buttons again. The
 * pause menu and the back button use the same handlers.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

// The winner's celebration, and the buttons that lead out of a race.
public partial class GameUIService
{
    private const string MAP_SELECTION_BUTTON_NAME = "Map";
    private const string HOME_BUTTON_NAME = "Home";
    private const string SPECIAL_TEXT_SPRITE_WIN = "WINS_";
    private const float BALLOON_RISE_DISTANCE = 3000;
    private const float BALLOON_RISE_DURATION = 6;

    internal UIButton _endRaceRestartButton = null!;
    internal UIButton _endRaceCharacterSelectButton = null!;
    internal UIButton _endRaceQuitOrMapSelectionButton = null!;
    internal TavroSprite? _endRaceQuitOrMapSelectionButtonSprite;
    internal SceneObject? _endRaceButtonsTray;
    internal SceneObject? _winnerUITextContainer;
    internal TavroSprite? _winnerNameSprite;
    internal TavroSprite? _winTextSprite;
    internal List<ParticleEmitter> _confettiParticles = [];
    internal Transform _balloonsParent = null!;

    /// <summary>
    /// These handles are shared with the pause menu: its restart, resume and character selection
    /// buttons pulse through the first three. Starting a pulse there ends the one that the same
    /// handle holds here.
    /// </summary>
    private Tween? _restartButtonFlashTweener;
    private Tween? _quitOrMapSelectButtonFlashTweener;
    private Tween? _characterSelectButtonFlashTweener;
    private Tween? _switchControlsTweener;
    private Tween? _balloonTweener;
    private Vector3 _balloonsStartingPosition;

    public SceneObject? WinnerUITextContainer => _winnerUITextContainer.OrNull();

    /// <summary>
    /// Leaves out buttons that are not assigned, so the loops over it need no null check of their
    /// own.
    /// </summary>
    private IEnumerable<UIButton> EndRaceButtons =>
        new[] { _endRaceRestartButton, _endRaceCharacterSelectButton, _endRaceQuitOrMapSelectionButton }.Where(
            static button => button != null
        );

    public void OnRaceEnd()
    {
        foreach (var controls in Controls)
        {
            controls.CancelTimers();
            controls.ToggleBoostPanel(false);
            controls.AccelerationButtonPanel.Hide(playSFX: false, triggerCallback: true);
        }

        foreach (var meter in BoostMeters)
        {
            meter.StopMeter();
        }

        _raceMeter.SetVisual(snap: false, 0);
        // This also clears the back button's action, so that it can no longer pause.
        SetPauseButtonPanel(false);
    }

    public void ShowWinnerText(GameEnums.eTrainIDs trainId)
    {
        // If one of the three is missing, the whole celebration is left out, with its sound,
        // balloons and confetti.
        if (_winnerUITextContainer == null || _winnerNameSprite == null || _winTextSprite == null)
        {
            return;
        }

        TrainCaption.LoadPictures(trainId, _winnerNameSprite, _winTextSprite);
        ShowWinWord(_winTextSprite);
        _winnerUITextContainer.SetActive(true);
        AudioManager.Instance.PlaySFX("ZVL2_IG_EndOfRaceCelebration");
        // The move is relative: 3000 units up from the present height in 6 seconds, which is 500 a
        // second. The tween is kept because a restart has to stop it.
        _balloonTweener = _balloonsParent
            .MoveLocalYTo(BALLOON_RISE_DISTANCE, BALLOON_RISE_DURATION)
            .SetRelative()
            .SetEase(Ease.Linear);
        foreach (var confetti in _confettiParticles)
        {
            confetti.Play();
        }
    }

    /// <summary>Clears the screen for the payoff.</summary>
    public void HideEndRaceUI()
    {
        WinnerUITextContainer?.SetActive(false);
        _balloonsParent.SceneObject.SetActive(false);
        ClearConfetti();
    }

    /// <summary>
    /// Shows or hides the buttons that follow a race without payoff. Two players go straight to the train selection
    /// instead.
    /// </summary>
    public void SetEndRaceUIStatus(bool isActive)
    {
        if (isActive)
        {
            // Lost means that there is a winner and it is not human; a race without a winner does
            // not count as lost. A lost race offers the map button and pulses restart. Otherwise
            // two players leave at once, before any button is shown, and the other modes get the
            // home button.
            var isLost = GameSceneServices.Instance!.RaceController.Winner.OrNull() is { IsHuman: false };
            if (!isLost && GameStatus.IsTwoPlayers)
            {
                OnCharacterSelectionButtonFired();
                return;
            }

            ShowQuitOrMapFrames(isLost ? MAP_SELECTION_BUTTON_NAME : HOME_BUTTON_NAME);
            SetBackButtonAction(OnCharacterSelectionButtonFired);
            if (isLost)
            {
                FlashEndRaceRestartButton();
            }
        }

        _endRaceButtonsTray.OrNull()?.SetActive(isActive);
        foreach (var button in EndRaceButtons)
        {
            button.SceneObject.SetActive(isActive);
        }
    }

    public void FlashEndRaceRestartButton() => ScaleButton(ref _restartButtonFlashTweener, _endRaceRestartButton);

    public void FlashCharacterSelectButton() =>
        ScaleButton(ref _characterSelectButtonFlashTweener, _endRaceCharacterSelectButton);

    public void FlashQuitOrMapSelectButton() =>
        ScaleButton(ref _quitOrMapSelectButtonFlashTweener, _endRaceQuitOrMapSelectionButton);

    /// <summary>Keeps the current sprite if the language has no sprite for the word.</summary>
    private static void ShowWinWord(TavroSprite sprite)
    {
        var frame = SPECIAL_TEXT_SPRITE_WIN + TrainCaption.Language;
        if (sprite.AtlasData!.Sprites.Contains(frame))
        {
            sprite.SwitchSprite(frame);
        }
    }

    private void ShowQuitOrMapFrames(string family)
    {
        if (_endRaceQuitOrMapSelectionButton != null)
        {
            // These names serve later presses, while SwitchSprite below changes the picture at
            // once. The family Map gives Map_Up and Map_Press.
            _endRaceQuitOrMapSelectionButton.ButtonUpSpriteName = family + "_Up";
            _endRaceQuitOrMapSelectionButton.ButtonDownSpriteName = family + "_Press";
        }

        _endRaceQuitOrMapSelectionButtonSprite.OrNull()?.SwitchSprite(family + "_Up");
    }

    private void OnRestartButtonFired()
    {
        CloseOtherWaysOut();
        OnRestartAction?.Invoke();
        // The tween must be dead before the position is set, or it would carry the balloons away
        // again. Without the return to the start, the next relative rise would begin at the height
        // reached in this one.
        _balloonTweener?.Kill();
        _balloonsParent.LocalPosition = _balloonsStartingPosition;
    }

    private void OnCharacterSelectionButtonFired()
    {
        CloseOtherWaysOut();
        OnCharacterSelectAction?.Invoke();
    }

    private void OnQuitOrMapSelectionButtonFired()
    {
        CloseOtherWaysOut();
        OnQuitOrMapSelectionAction?.Invoke();
    }

    /// <summary>Once a way out is chosen, a second finger or the back button must not choose another.</summary>
    private void CloseOtherWaysOut()
    {
        // The next screen opens only after the track has been unloaded, and would take the second tap of a double tap.
        Input.IgnoreSecondTap();
        RemoveHubButton();
        AdvertisementHelper.DropWaitingShows();
        SetBackButtonAction(null);
        SetMenuButtonsEnabled(false);
    }

    private void SetMenuButtonsEnabled(bool isEnabled)
    {
        PauseMenuController?.SetButtonsEnabled(isEnabled);
        foreach (var button in EndRaceButtons)
        {
            button.SetEnabled(isEnabled);
        }
    }

    private void ClearConfetti()
    {
        foreach (var confetti in _confettiParticles)
        {
            confetti.OrNull()?.Clear();
        }
    }

    /// <summary>Pulses a button's scale three times.</summary>
    private static void ScaleButton(ref Tween? handle, UIButton? button)
    {
        // The old pulse ends even when there is no button for a new one.
        handle?.Kill();
        if (button == null)
        {
            return;
        }

        var transform = button.Transform;
        var scale = transform.LocalScale;
        // From a scale of 1, a round goes to 1.1 and then to 0.95 in one second. After three
        // rounds a last tween of 0.25 seconds leads back to 1, since the rounds themselves end at
        // 0.95.
        handle = new Sequence(transform)
            .Append(transform.ScaleTo(scale * 1.1f, 0.5f).SetEase(Ease.OutQuart))
            .Append(transform.ScaleTo(scale * 0.95f, 0.5f).SetEase(Ease.InQuart))
            .SetLoops(3)
            .OnComplete(() => transform.ScaleTo(scale, 0.25f));
    }
}
