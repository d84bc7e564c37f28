/*
 * Spends the velocity and duration that the countdown or a jump left in the racing stats. The
 * acceleration timer's callback first sets the train's velocity directly; after that TapDrive may
 * raise it, with the boost's velocity as its floor. The state ends in TAP when the duration is
 * over, or in BOOST when the button is pressed. Meanwhile BoostReaction measures how long a ready
 * boost waits.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// The boost at the green light and after a jump. The train quickly reaches the boost's velocity. Taps can still raise
/// a velocity below <see cref="TapMaxVelocity"/>, and a real boost may take over.
/// </summary>
public class TrainInitialBoostState : TrainBoostState
{
    /// <summary>Weaker boosts are skipped.</summary>
    private const float WeakestBoost = 0.1f;

    private readonly TapDrive _taps = new();
    private readonly BoostReaction _reaction = new();
    private TrainMovementSFXController.Looping3DSFXWithPitch _boostLoopingSFX;

    public override float BoostDuration => RacingStats.InitialBoostResultDuration;
    protected override float AccelerationDuration => RacingStats.InitialBoostAccelerationDuration;
    protected override float BoostMaxVelocity => RacingStats.InitialBoostResultVelocity;
    private float TapMaxVelocity => RacingStats.InitialBoostBaseMaxVelocity;

    public override void InitializeState()
    {
        base.InitializeState();
        _boostLoopingSFX = Sounds.GetLoopingSFX(GameConstants.TRAIN_INITIAL_BOOST_LOOPING_SFX);
    }

    public override void OnTap() => _taps.Tap(RacingStats, BoostMaxVelocity, TapMaxVelocity);

    public override void OnBoost()
    {
        if (Evaluation is { } evaluation)
        {
            // Must come before the state ends: Report clears the time, so EndBoost has nothing
            // left to store for the next state.
            _reaction.Report(evaluation);
        }

        CancelState(eTrainStateID.BOOST);
    }

    public override void UpdateState()
    {
        _boostAccelerationTimer.Update();
        _boostDurationTimer.Update();
        // A timer's end may just have left this state; the rest would then overwrite the velocity
        // of the next one.
        if (!IsRunning)
        {
            return;
        }

        _reaction.Update();
        // Taps move the train only after the surge, whose callback would overwrite them. With a
        // tap limit of 10, a boost of 6 can be raised towards 10, while a boost of 12 simply holds
        // its velocity.
        if (!_boostAccelerationTimer.IsStarted && Train.CurrentVelocity < TapMaxVelocity)
        {
            Train.CurrentVelocity = _taps.Step(RacingStats, Train.CurrentVelocity, BoostMaxVelocity, TapMaxVelocity);
        }

        ShowVelocity();
    }

    public override void AfterFrameUpdateState()
    {
        base.AfterFrameUpdateState();
        if (Train.IsHuman)
        {
            Sounds.UpdateLoopingTrainSFX(_boostLoopingSFX, PITCH_BASE, PITCH_MIN, PITCH_MAX, PITCH_DIVIDER);
        }
    }

    protected override void BeginBoost()
    {
        if (BoostMaxVelocity < WeakestBoost)
        {
            CancelState(eTrainStateID.TAP);
            return;
        }

        // Calls back at once if the boost is already ready, so a wait that began in an earlier
        // state goes on here.
        ListenForBoost(OnBoostReady);
        Hud?.PlayerControls.AccelerationButtonPanel.Show(playSFX: false, triggerCallback: true);
        _taps.Begin(Train.CurrentVelocity, TapMaxVelocity);
        Effects?.PlayTrainVFX(TrainVFXController.eTrainVFX.SPEED_LINES, BoostDuration);
        Effects?.PlayTrainVFX(TrainVFXController.eTrainVFX.SPARKLES_TRAIL, BoostDuration);
        if (Train.IsHuman)
        {
            Hud?.SpeedLinesUI?.Play();
        }
    }

    /// <summary>
    /// The base version is not called, because it would start the cool-down of a real boost that
    /// was never used.
    /// </summary>
    protected override void EndBoost()
    {
        Effects?.CancelTrainVFX(TrainVFXController.eTrainVFX.SPEED_LINES);
        Effects?.CancelTrainVFX(TrainVFXController.eTrainVFX.SPARKLES_TRAIL);
        if (Train.IsHuman)
        {
            Hud?.SpeedLinesUI?.Stop();
            Sounds.StopLoopingTrainSFX(_boostLoopingSFX);
        }

        ListenForBoost(null);
        _reaction.End(RacingStats);
    }

    protected virtual void OnBoostReady()
    {
        if (Evaluation is not null)
        {
            _reaction.Begin(RacingStats);
        }
    }

    /// <summary>
    /// Sets the velocity instead of adding to it: at a surge value of 0.5, a boost of 8 gives 4,
    /// whatever the train's velocity was before.
    /// </summary>
    protected override void OnAccelerationTimerUpdate() =>
        Train.CurrentVelocity = BoostMaxVelocity * SpeedLaws.Surge(_boostAccelerationTimer.Ratio);

    protected override void InitializeBoostMeter() { }
}
