/*
 * Runs the countdown on one timer: its updates move the needle and its end locks the meter. A tap
 * raises only the target, which the needle then follows. LockMeter stores the velocity and
 * duration of the first boost in the racing stats, where TrainInitialBoostState finds them.
 * Nothing here starts that boost; the change of state has to come from outside. OnEnd then
 * silences the engine sounds and begins the wait for the boost button.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The countdown: taps rev the engine, and the zone in which the needle is after four seconds, just before "Go",
/// decides the first boost.
/// </summary>
public class TrainRaceStartState : BasicTrainState
{
    private const string LOOP_SFX_REV_TAG = "REV_LOOP_TAG";
    private const float MeterLockDelay = 4;

    private readonly Timer _meterLockTimer = PausingTimer(MeterLockDelay);
    /// <summary>
    /// The highest ratio allowed for the needle. It comes from the tachometer, so it stays 0 for a
    /// train without a HUD.
    /// </summary>
    private float _initialBoostMaxRatioCap;
    private bool _revvedEngine;
    private float _initialBoostCurrentRatio;
    private float _initialBoostRatioTarget;

    public override void InitializeState()
    {
        _meterLockTimer.OnUpdate = MoveNeedle;
        _meterLockTimer.OnDone = LockMeter;
        Hud?.PlayerControls.BoostSequenceManager.Init(RacingStats.BoostStat, Train.IsHuman);
    }

    public override void OnBegin()
    {
        base.OnBegin();
        _revvedEngine = false;
        // Both start from 0, or the needle would begin where the last countdown left it.
        _initialBoostCurrentRatio = _initialBoostRatioTarget = 0;
        if (Hud is { } hud)
        {
            if (hud.PlayerControls.GoButton is { } goButton)
            {
                goButton.Init(RacingStats.AccelerationStat);
                goButton.SceneObject.SetActive(true);
            }

            _initialBoostMaxRatioCap = hud.Tachometer.InitializeMeter(RacingStats.InitialBoostStat);
            hud.Tachometer.ShowVisual();
        }

        ShowHint();
        _meterLockTimer.Restart();
        Effects?.PlayTrainVFX(TrainVFXController.eTrainVFX.TILT, 0);
    }

    public override void OnTap()
    {
        // Only the first tap of a countdown starts the rev sound; later taps just raise the
        // target.
        if (!_revvedEngine)
        {
            _revvedEngine = true;
            // The rev sound of the other child's engine, or of an earlier race, may still be playing.
            AudioManager.Instance.RemoveLoopingSFX(LOOP_SFX_REV_TAG);
            AudioManager.Instance.PlayLoopingSFX(
                LOOP_SFX_REV_TAG,
                "ZVL2_IG_TrainRev_START",
                "ZVL2_IG_TrainRev_LOOP",
                "ZVL2_IG_TrainRev_END",
                1,
                false
            );
        }

        _initialBoostRatioTarget = SpeedLaws.NeedleTargetAfterTap(
            RacingStats,
            _initialBoostRatioTarget,
            _initialBoostMaxRatioCap
        );
        Hud?.PlayerControls.TapPulseHint?.Stop();
    }

    public override void UpdateState()
    {
        base.UpdateState();
        // The needle moves only through this timer's callback, so it stands still once the meter
        // is locked.
        _meterLockTimer.Update();
    }

    public override void OnEnd()
    {
        base.OnEnd();
        _revvedEngine = false;
        // Both loops are stopped before the check for a HUD, so that a train without one falls
        // silent too.
        AudioManager.Instance.StopLoopingSFX(LOOP_SFX_REV_TAG, fadeOut: false);
        AudioManager3D.Instance.StopLooping3DSFX(
            GameConstants.TRAIN_IDLE_LOOPING_SFX.TagName,
            TrainMovementContext.SceneObject
        );
        if (Hud is not { } hud)
        {
            return;
        }

        // Perfect means the highest zone that this train has unlocked, not the highest on the
        // dial.
        var isPerfect = hud.Tachometer.CurrentZoneIndex == hud.Tachometer.HightestUnlockedZoneIndex;
        if (isPerfect && Train.IsHuman && GameStatus.IsSinglePlayer)
        {
            CustomVOController.PlayVoiceOverQueuedOnce("INITIAL_BOOST_PERFECT");
        }

        hud.Tachometer.HideVisual();
        hud.PlayerControls.TapPulseHint?.Stop();
        hud.PlayerControls.StartBoostTimer(RacingStats.BoostDelay);
    }

    /// <summary>Shows where to tap.</summary>
    protected virtual void ShowHint()
    {
        if (Train.IsHuman)
        {
            Hud?.PlayerControls.TapPulseHint?.PlayHint(loop: true, isPulsing: true);
        }
    }

    private void MoveNeedle()
    {
        // The target is passed by reference, so it can change here between taps as well.
        _initialBoostCurrentRatio = SpeedLaws.Needle(
            RacingStats,
            _initialBoostCurrentRatio,
            ref _initialBoostRatioTarget,
            _initialBoostMaxRatioCap,
            Time.DeltaTime
        );
        Hud?.Tachometer.UpdateNeedleRatio(_initialBoostCurrentRatio);
    }

    private void LockMeter()
    {
        // Without a tachometer there is no zone to read, and the racing stats keep the values they
        // had.
        if (Hud is not { } hud)
        {
            return;
        }

        var tachometer = hud.Tachometer;
        RacingStats.InitialBoostResultVelocity = EngineRacingStats.VelocityOfZone(tachometer.OnMeterLock());
        RacingStats.InitialBoostResultDuration = RacingStats.InitialBoostDuration;
        Evaluation?.NotifyPlayerInitialBoost(
            (tachometer.CurrentZoneIndex + 1f) / (tachometer.HightestUnlockedZoneIndex + 1)
        );
    }
}
