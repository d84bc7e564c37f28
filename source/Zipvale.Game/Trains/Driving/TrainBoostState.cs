/*
 * Runs a boost on two timers that OnBegin starts together: one shapes the acceleration, the other
 * ends the boost by moving to TAP. UpdateState advances both, so they stand still when the state
 * is not updated. The callbacks are set in InitializeState, which must run before the first boost.
 * OnBegin and OnEnd pass on to BeginBoost and EndBoost, which TrainInitialBoostState overrides to
 * give the same timers another course.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A boost in progress: the train surges ahead by itself, and no button does anything.</summary>
public class TrainBoostState : BasicTrainState
{
    protected const float PITCH_BASE = 0.9f;
    protected const float PITCH_MIN = 1;
    protected const float PITCH_MAX = 1.6f;
    protected const float PITCH_DIVIDER = 10;

    protected readonly Timer _boostDurationTimer = PausingTimer();
    protected readonly Timer _boostAccelerationTimer = PausingTimer();
    /// <summary>
    /// Keeps the last value from the acceleration timer for the rest of the boost, since the end of
    /// that timer changes nothing here. OnBegin resets it, or the next boost would start with the
    /// old push.
    /// </summary>
    protected float _boostAcceleration;
    private TrainMovementSFXController.Looping3DSFXWithPitch _trainLoopingSFX;

    public virtual float BoostDuration => RacingStats.BoostDuration;
    protected virtual float AccelerationDuration => RacingStats.BoostAccelerationDuration;
    protected virtual float BoostMaxVelocity => RacingStats.BoostMaxVelocity;
    protected virtual float BoostCooldownDuration => RacingStats.BoostCooldownDuration;

    public override void InitializeState()
    {
        _trainLoopingSFX = Sounds.GetLoopingSFX(GameConstants.TRAIN_NORMAL_SPEED_LOOPING_SFX);
        // The callbacks are virtual methods, so a derived class gets its own versions, provided
        // that it calls this method from its override.
        _boostDurationTimer.OnDone = OnBoostTimerDone;
        _boostAccelerationTimer.OnUpdate = OnAccelerationTimerUpdate;
        _boostAccelerationTimer.OnDone = OnAccelerationTimerDone;
        InitializeBoostMeter();
    }

    public override void OnBegin()
    {
        base.OnBegin();
        _boostAcceleration = 0;
        _boostDurationTimer.Start(BoostDuration);
        _boostAccelerationTimer.Start(AccelerationDuration);
        BeginBoost();
    }

    public override void OnEnd()
    {
        base.OnEnd();
        EndBoost();
    }

    public override void UpdateState()
    {
        base.UpdateState();
        // The acceleration comes first, so that the velocity uses this frame's value. The duration
        // comes last, because its end leaves the state and nothing may change the velocity for
        // this state after that.
        _boostAccelerationTimer.Update();
        Train.CurrentVelocity = SpeedLaws.Boost(RacingStats, Train.CurrentVelocity, _boostAcceleration, Time.DeltaTime);
        ShowVelocity();
        _boostDurationTimer.Update();
    }

    public override void AfterFrameUpdateState()
    {
        base.AfterFrameUpdateState();
        Sounds.UpdateLoopingTrainSFX(_trainLoopingSFX, PITCH_BASE, PITCH_MIN, PITCH_MAX, PITCH_DIVIDER);
    }

    protected virtual void BeginBoost()
    {
        Hud?.PlayerControls.StartBoostDrain(BoostDuration);
        StartBoostMeter();
        PlayBoostAnimation();
        if (Train.IsHuman)
        {
            var widest =
                GenericFunctions.DeviceType == GameEnums.eDeviceType.IPAD
                    ? EngineRacingStats.BOOST_IPAD_FOV_TARGET
                    : EngineRacingStats.BOOST_IPHONE_FOV_TARGET;
            View?.StartFovTransition(AccelerationDuration, Ease.OutQuad, widest - 1, widest);
            Telemetry.Race_BoostTapped(GameStatus.GameMode.ToString(), Train.TrainId.ToString());
        }
    }

    protected virtual void EndBoost()
    {
        // Starts even when the finish cuts the boost short; the two end states then cancel it
        // through StopBoostCooldown.
        Hud?.PlayerControls.StartBoostTimer(BoostCooldownDuration);
        if (Train.IsHuman)
        {
            View?.ResetFovTransition(EngineRacingStats.BOOST_FOV_RESET_DURATION, Ease.OutQuad);
        }

        HideBoostMeter();
    }

    protected virtual void OnBoostTimerDone() => CancelState(eTrainStateID.TAP);

    protected virtual void OnAccelerationTimerUpdate() =>
        _boostAcceleration = RacingStats.BoostTargetAcceleration * SpeedLaws.Surge(_boostAccelerationTimer.Ratio);

    protected virtual void OnAccelerationTimerDone() { }

    protected virtual void InitializeBoostMeter() => Hud?.BoostMeter?.SetupMeter(RacingStats.BoostStat, Train.TrainId);

    protected virtual void StartBoostMeter() => Hud?.BoostMeter?.StartMeter(BoostDuration);

    protected virtual void HideBoostMeter() => Hud?.BoostMeter?.HideMeter();

    protected virtual void PlayBoostAnimation() => Effects?.PlayBoostAnimation(BoostDuration);

    /// <summary>
    /// The share of the top speed for taps, not limited here: a velocity of 15 with a top of 10
    /// gives 1.5.
    /// </summary>
    protected void ShowVelocity() =>
        Hud?.PlayerControls.GoButton?.UpdateVelocity(Train.CurrentVelocity / RacingStats.TapMaxVelocity);
}
