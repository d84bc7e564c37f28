/*
 * Eases the train from the velocity it arrives with to a target fixed in OnBegin, and lets the
 * event button earn a trick on the way. OnEnd turns the trick's flag into the velocity and
 * duration of the next boost and leaves both in the shared racing stats, where
 * TrainInitialBoostState reads them. No method here changes the state, so the caller that lands
 * the train has to do it.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The train drives itself over a jump or down a drop. A trick earns it a boost at the landing.</summary>
public class TrainAutopilotState : BasicTrainState
{
    private float _targetVelocity;
    private float _timeToReachTargetVelocity;
    private bool _trickPerformed;

    public override void OnBegin()
    {
        base.OnBegin();
        _trickPerformed = false;
        Hud?.PlayerControls.AccelerationButtonPanel.Hide(playSFX: false, triggerCallback: true);
        _targetVelocity = SpeedLaws.AutopilotTarget(RacingStats, Train.CurrentVelocity);
        _timeToReachTargetVelocity = RacingStats.AutopilotStateDuration;
        Effects?.CancelTrainVFX(TrainVFXController.eTrainVFX.TILT);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        // The target and the time are passed by value and stay as OnBegin set them: each frame
        // passes the full duration, not the time that is left.
        Train.CurrentVelocity = SpeedLaws.Approach(
            Train.CurrentVelocity,
            _targetVelocity,
            _timeToReachTargetVelocity,
            Time.DeltaTime
        );
    }

    /// <summary>Performs the trick.</summary>
    public override void OnEventButton()
    {
        // Set before the check for a body, so a train without a visual still earns its boost. A
        // second press would play another stunt but earn nothing more.
        _trickPerformed = true;
        if (Train.TrainVisual?.TrainAnimationController?.BodyAnimationController is { } body)
        {
            PerformStunt(body);
        }

        if (GameStatus.IsSinglePlayer)
        {
            Telemetry.Race_StuntTapped(
                nameof(GameEnums.eGameModes.SINGLE_PLAYER),
                GenericFunctions.GetGenericTelemetryData().TrainPlayer1
            );
        }

        Hud?.PlayerControls.ToggleEventPanel(false);
        Hud?.PlayerControls.TapPulseHint?.Stop();
    }

    public override void OnEnd()
    {
        base.OnEnd();
        if (_trickPerformed)
        {
            Effects?.CancelBoostAnimation();
        }

        Effects?.PlayTrainVFX(TrainVFXController.eTrainVFX.TILT, 0);
        // Without a trick the velocity is 0, which is below the 0.1 that TrainInitialBoostState
        // requires, so that state moves on to TAP at once.
        RacingStats.InitialBoostResultVelocity = _trickPerformed
            ? EngineRacingStats.VelocityOfZone(Tachometer.HighestZoneFor(RacingStats.InitialBoostStat))
            : 0;
        RacingStats.InitialBoostResultDuration = RacingStats.LandingBoostDuration;
        // A missed trick is reported as well.
        Evaluation?.NotifyPlayerJump(_trickPerformed);
        if (_trickPerformed && Train.IsHuman && !FTUXUtilities.PerformedJump)
        {
            CustomVOController.PlayVoiceOverQueuedOnce("FTUX_JUMP_TRICK_LAND_HINT");
            FTUXUtilities.PerformedJump = true;
        }
    }

    /// <summary>Plays a stunt on the engine, and the same one on all wagons.</summary>
    private void PerformStunt(TrainBodyAnimationController body)
    {
        Effects?.CancelStuntAnimation();
        body.PlayStuntAnimation(Train.CurrentVelocity, Train.IsHuman);
        PlayFromTrain(AudioManager.FindSFX(Dice.Pick(GameConstants.FLIPS_SFX_LIST)));
        if (
            RacingStats.AutoPilotType == GameEnums.eAutoPilotTypes.DROP
            && GameStatus.TrackData?.TrackTypeID == GameEnums.eTrackTypes.ROARING_FALLS
        )
        {
            PlayFromTrain(Train.TrainVisual?.TrainSFXWhistle);
        }

        // The type is known only after PlayStuntAnimation has run on the engine. With NONE there
        // is nothing for the wagons to copy, although the sound has already been requested.
        if (body.CurrentStuntType == TrainBodyAnimationController.eStuntType.NONE)
        {
            return;
        }

        foreach (var wagon in Train.Wagons)
        {
            wagon.TrainVisual?.TrainAnimationController?.BodyAnimationController?.PlaySpecificStuntAnimation(
                body.CurrentStuntType,
                Train.CurrentVelocity
            );
        }
    }

    private void PlayFromTrain(AudioClip? clip) =>
        GameSceneServices
            .Instance.OrNull()
            ?.GameSceneAudioService.Play3DSFXUnderTransform(SceneObject, AudioManager3D.eSfxType.SFX, Transform, clip);
}
