/*
 * Plays the finish as a chain in which each step arranges the next through a timer or a callback.
 * OnBegin starts slow motion and gives the winner the screen; Flash hides the moment when the
 * trains are moved; the final camera then leads to RaceController.OnRaceOver. Two players first
 * wait for the voice lines, and a reward first gets its own camera. UpdateState drives the timers,
 * so the timed steps advance only while this state is updated.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The finish: slow motion, a white flash behind which the trains take their places, the winner's name, and then the
/// reward or the buttons. The methods are in the order in which they run.
/// </summary>
public class RaceEndState : RaceBaseState
{
    private const float StepDuration = 1;
    private const float FlashDuration = 0.2f;

    /// <summary>Taking the lead after this share of the race counts as a comeback.</summary>
    private const float ComebackThreshold = 0.95f;

    private static readonly string[] s_winLines =
    [
        "RACING_FINISH_WIN_2_A",
        "RACING_FINISH_WIN_2_B",
        "RACING_FINISH_WIN_2_C",
        "RACING_FINISH_WIN_2_D",
    ];
    private static readonly string[] s_loseLines = ["RACING_FINISH_LOSE_1", "RACING_FINISH_LOSE_2"];

    internal AudioClip? _raceWon;
    internal AudioClip? _raceLost;

    /// <summary>
    /// Used for two steps in turn, the flash and the winner's name.
    /// </summary>
    private readonly Timer _sequencetimer = new(StepDuration) { IsHandlingPauseManager = true };
    /// <summary>
    /// Separate, because the final camera may be done while the other timer still waits to show the
    /// name.
    /// </summary>
    private readonly Timer _moveWinnerTimer = new(StepDuration) { IsHandlingPauseManager = true };
    private bool _isWaitingForVoice;

    private static TrainController Winner => Race.Winner!;

    public override void OnBegin()
    {
        base.OnBegin();
        _isWaitingForVoice = false;
        Hud.OnRaceEnd();
        // Clears a time scale left from the race before the slow motion below sets its own.
        Services.TimeScaleService.ResetTimeScale(0);
        Race.RubberbandController?.Deactivate();
        AudioManager.Instance.PlaySFX(GameConstants.RACE_END_SFX);
        // The rest of the chain hangs on this call, so without a winner no flash follows.
        if (Race.Winner != null)
        {
            SplitScreenToWinner();
        }

        Services.TimeScaleService.SetTimeScale(0.2f, 0.8f);
        PlayOnBothCameras("BARRIER_EXPLOSION");
        FirstPlaySteps.Log(GameEnums.eTelemetryFtuxSteps.RACE_COMPLETED);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        _sequencetimer.Update();
        _moveWinnerTimer.Update();
        if (_isWaitingForVoice && !CustomVOController.IsPlaying)
        {
            // Cleared first, so that the race is closed only once.
            _isWaitingForVoice = false;
            Race.OnRaceOver(null);
        }
    }

    private void SplitScreenToWinner()
    {
        var division = Cameras.ScreenDivisionController;
        // The winner's view already fills the screen, so there is no transition to wait for. The
        // timer keeps the same delay.
        if (division.CurrentDivision == OnlyViewOf(Winner))
        {
            After(_sequencetimer, Flash);
        }
        else
        {
            division.OnScreenDivisionDone = Flash;
            division.SetScreenDivisionType(OnlyViewOf(Winner), StepDuration, Status.IsSinglePlayer);
        }
    }

    private void Flash()
    {
        // The division controller outlives this step; a callback left on it would flash again at
        // the next change.
        Cameras.ScreenDivisionController.OnScreenDivisionDone = null;
        Audio.StopMusic();
        // Set before Show, so that the end of the fade cannot be missed.
        Hud.WhiteScreenController.OnCompleteCallback = (_, _) => OnWhiteFlashDone();
        Hud.WhiteScreenController.Show(Color.White, FlashDuration, Ease.Linear, true);
    }

    private void OnWhiteFlashDone()
    {
        Hud.WhiteScreenController.OnCompleteCallback = null;
        AudioManager.Instance.PlaySFX(Winner.IsHuman && _raceWon != null ? _raceWon : _raceLost);
        Hud.WhiteScreenController.Hide(FlashDuration, Ease.Linear, false);
        After(_sequencetimer, ShowWinnerText);
        Teleport<WinnerTeleportTrackAttachedEventComponent>(Winner);
        Teleport<LoserTeleportTrackAttachedEventComponent>(Race.Loser!);
        Cameras.AddAudioListenerUnderCamera(Winner.Vehicle!);
        Services.GameSceneAudioService.OnlyPlay2DSfx = false;
        Services.TimeScaleService.ResetTimeScale(0);
        Track.RaceGate?.StopFinishLineParticles();

        // This must come last: without a dolly the callback runs at once, and may leave the scene.
        Cameras.PlayFinalCamera(Winner.Vehicle!, OnFinalCameraDone);
    }

    private static void Teleport<TMark>(TrainController train)
        where TMark : TeleportTrackAttachedEventComponent
    {
        // Stopped before the move, so that the train stands still at its mark. Without a mark it
        // stops where it is.
        train.SetState(eTrainStateID.IDLE);
        train.CurrentVelocity = 0;
        Track.GetTrackAttachedEventComponent<TMark>(train == Left ? 0 : 1).OrNull()?.Teleport(train);
    }

    private static void ShowWinnerText()
    {
        Hud.ShowWinnerText(Winner.TrainId);
        CustomVOController.StopAllVoiceOvers();
        if (Winner.IsHuman)
        {
            // An overtaking at 0.96 of the race counts, one at exactly 0.95 does not. Between two
            // children there is no comeback line.
            var isComeback =
                Status.IsSinglePlayer
                && Track.GetTrainRatioOnRace(Winner.DistanceWhenOvertakingAI, Winner.RaceLane) > ComebackThreshold;
            CustomVOController.PlayVoiceOverQueuedOnce("RACING_FINISH_WIN_1");
            CustomVOController.PlayVoiceOverQueuedOnce(
                isComeback ? "RACING_FINISH_TURN_OF_EVENTS" : VOUtilities.GetRandomVO(s_winLines)
            );
        }
        else
        {
            CustomVOController.PlayVoiceOverQueuedOnce(VOUtilities.GetRandomVO(s_loseLines));
            CustomVOController.PlayVoiceOverQueuedOnce(
                "RACING_FINISH_LOSE_HINT",
                // The child may have left before the line ends.
                static _ =>
                    GameSceneServices.Instance.OrNull()?.GameUIService.FlashCharacterSelectButton()
            );
        }
    }

    private void OnFinalCameraDone()
    {
        if (Status.IsTwoPlayers)
        {
            // The next screen opens by itself, and would cut off the lines for the winner.
            _isWaitingForVoice = true;
            return;
        }

        // Asked before OnRaceOver, because a reward needs its camera set up first. Other results
        // go straight to the buttons.
        if (!Race.WillTriggerCardPayoff)
        {
            Race.OnRaceOver(null);
            return;
        }

        // The camera stops while the winner drives out of the picture.
        var rig = Cameras.GetPlayerCamerasController(Winner.Vehicle)!;
        // Moves the camera's target from the train to the camera rig, so that it no longer travels
        // with the winner.
        rig.TrainFrontAnchorTarget.OrNull()?.SetParent(rig.CameraStateMachine!.Transform);
        Winner.CurrentVelocity = 4;
        // Lasts as long as the timer below, so the screen is white when the cameras change.
        Hud.WhiteScreenController.Show(Color.White, StepDuration, Ease.Linear, false);
        After(_moveWinnerTimer, SetupPayoffTrainCamera);
    }

    private static void SetupPayoffTrainCamera()
    {
        Hud.HideEndRaceUI();
        if (Resources.Load<PayoffTrainCamera>(PayoffTrainCamera.TemplatePath).OrNull() is not { } template)
        {
            Zazoriv.LogError($"There is no template {PayoffTrainCamera.TemplatePath}.");
            // The result must be booked even without the camera, and the reward still opens, with
            // null in its place.
            Race.OnRaceOver(null);
            return;
        }

        var camera = SceneObject.Copy(template);
        camera.Init(Winner.TrainVisual!);
        // The winner rolls slowly through the picture until TransitionToPayoff stops it.
        Winner.CurrentVelocity = 2;
        camera.StartInitialMovement(() => TransitionToPayoff(camera));
        Hud.WhiteScreenController.Hide(0, Ease.Linear, false);
    }

    private static void TransitionToPayoff(PayoffTrainCamera camera)
    {
        Winner.CurrentVelocity = 0;
        // Stops the turning of the wheels together with the train.
        Winner.TrainVisual?.TrainAnimationController?.WheelController.OrNull()?.UpdateSpeedMultiplier(0);
        Race.OnRaceOver(camera);
    }

    private static void After(Timer timer, Action step)
    {
        // Replaces the timer's previous step, so a timer can wait for only one step at a time.
        timer.OnDone = step;
        timer.Start();
    }
}
