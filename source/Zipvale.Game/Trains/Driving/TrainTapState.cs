/*
 * Turns taps into train velocity. OnTap feeds the TapDrive, and UpdateState asks it for the next
 * velocity, writes that to the train and passes it to the go button's needle. InitializeState
 * supplies the timer callbacks and the looping sounds that the later methods use, so it has to
 * come first. OnBegin starts the hint timers and listens for a ready boost; OnBoost leaves for the
 * BOOST state, and OnEnd stops the timers and the listening, so that no hint of this state speaks
 * in another one.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Normal racing: the faster the child taps, the faster the train.</summary>
public class TrainTapState : BasicTrainState
{
    private const float BOOST_HINT_COOLDOWN = 5;
    private const float ACCELERATION_HINT_COOLDOWN = 10;
    private const float ACCEL_HINT_DELAY = 3;
    private const float ACCEL_HINT_MIN_VELOCITY = 3;
    private const float PITCH_BASE = 0.9f;
    private const float PITCH_MIN = 1;
    private const float PITCH_MAX = 1.5f;
    private const float PITCH_DIVIDER = 10;

    /// <summary>Factor by which the needle exaggerates the velocity, so that it reaches the end of its dial.</summary>
    private const float ACCELERATION_NEEDLE_BOOST = 1.1f;

    private readonly TapDrive _taps = new();
    private readonly BoostReaction _reaction = new();
    private readonly Timer _accelerationHintTimer = PausingTimer(ACCELERATION_HINT_COOLDOWN);
    private readonly Timer _boostHintTimer = PausingTimer(BOOST_HINT_COOLDOWN);
    private readonly Timer _failedRaceAccelerationHintTimer = PausingTimer(ACCEL_HINT_DELAY);
    private TrainMovementSFXController.Looping3DSFXWithPitch _trainLoopingSFX;
    private TrainMovementSFXController.Looping3DSFXWithPitch _trainWindLoopingSFX;

    private float TapMaxVelocity => RacingStats.TapMaxVelocity;

    public override void InitializeState()
    {
        _trainLoopingSFX = Sounds.GetLoopingSFX(GameConstants.TRAIN_NORMAL_SPEED_LOOPING_SFX);
        _trainWindLoopingSFX = Sounds.GetLoopingSFX(GameConstants.TRAIN_NORMAL_WIND_LOOPING_SFX);
        _boostHintTimer.OnDone = () => Say("RACING_BOOST_HINT");
        // The timer starts itself again, so the line is requested after each further 10 seconds
        // without a tap. OnTap restarts the wait.
        _accelerationHintTimer.OnDone = () =>
        {
            Say("FTUX_ACCELERATION_HINT_1");
            _accelerationHintTimer.Restart();
        };
        _failedRaceAccelerationHintTimer.OnDone = HelpAfterLostRace;
    }

    public override void OnBegin()
    {
        base.OnBegin();
        // The drive starts from the velocity that the train brings along from the state before.
        _taps.Begin(Train.CurrentVelocity, TapMaxVelocity);
        Effects?.CancelBoostAnimation();
        Hud?.PlayerControls.AccelerationButtonPanel.Show(playSFX: false, triggerCallback: true);
        // Unlike the acceleration timer, taps do not restart this one: 3 seconds after the state
        // begins, HelpAfterLostRace judges the velocity once.
        _failedRaceAccelerationHintTimer.Restart();

        // Started here, too: a child who has not tapped yet would otherwise get no hint.
        _accelerationHintTimer.Restart();
        ListenForBoost(OnBoostReady);
        Evaluation?.ResumeTapSampling();
        if (Train.IsHuman && !RacingStats.HasTapped)
        {
            Hud?.PlayerControls.TapPulseHint?.PlayHint(loop: true, isPulsing: true);
        }
    }

    public override void OnTap()
    {
        Evaluation?.NotifyPlayerTap();
        // Comes before Tap, which is given RacingStats: once HasTapped is true, StopFirstHint does
        // nothing and the rings would stay.
        StopFirstHint();
        _taps.Tap(RacingStats, 0, TapMaxVelocity);
        _accelerationHintTimer.Restart();
    }

    public override void OnBoost()
    {
        if (Evaluation is { } evaluation)
        {
            // Reported before the state is cancelled, because OnEnd closes the reaction.
            _reaction.Report(evaluation);
        }

        _boostHintTimer.Stop();
        CancelState(eTrainStateID.BOOST);
    }

    public override void UpdateState()
    {
        base.UpdateState();
        _reaction.Update();
        _boostHintTimer.Update();
        _accelerationHintTimer.Update();
        // The timers run before the new velocity is set, so HelpAfterLostRace sees the one from
        // before this step.
        _failedRaceAccelerationHintTimer.Update();
        Train.CurrentVelocity = _taps.Step(RacingStats, Train.CurrentVelocity, 0, TapMaxVelocity);
        // The needle gets a ratio, not a speed. With a maximum of 20, a velocity of 10 gives 10 *
        // 1.1 / 20 = 0.55, and the maximum itself gives 1.1, so values above 1 do occur.
        Hud?.PlayerControls.GoButton?.UpdateVelocity(
            Train.CurrentVelocity * ACCELERATION_NEEDLE_BOOST / TapMaxVelocity
        );
    }

    public override void AfterFrameUpdateState()
    {
        base.AfterFrameUpdateState();
        Sounds.UpdateLoopingTrainSFX(_trainLoopingSFX, PITCH_BASE, PITCH_MIN, PITCH_MAX, PITCH_DIVIDER);
        Sounds.UpdateLoopingTrainSFX(_trainWindLoopingSFX, PITCH_BASE, PITCH_MIN, PITCH_MAX, PITCH_DIVIDER);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        StopFirstHint();
        ListenForBoost(null);
        Sounds.StopLoopingTrainSFX(_trainWindLoopingSFX);
        _boostHintTimer.Stop();
        _accelerationHintTimer.Stop();
        _failedRaceAccelerationHintTimer.Stop();
        Evaluation?.PauseTapSampling();
        _reaction.End(RacingStats);
    }

    protected virtual void OnBoostReady()
    {
        // The hint waits 5 seconds, and OnBoost stops it if the child is quicker.
        _boostHintTimer.Restart();
        if (Evaluation is not null)
        {
            _reaction.Begin(RacingStats);
        }
    }

    /// <summary>
    /// Stops the rings on the go button, which are shown until the first tap. Later rings belong to the jump button.
    /// </summary>
    private void StopFirstHint()
    {
        if (!RacingStats.HasTapped)
        {
            Hud?.PlayerControls.TapPulseHint?.Stop();
        }
    }

    private void Say(string line)
    {
        // The timers run for every train in this state, but only a human's train may speak.
        if (Train.IsHuman)
        {
            CustomVOController.PlayVoiceOverQueuedOnce(line);
        }
    }

    /// <summary>After a lost race a slow child gets one hint on how to get faster.</summary>
    private void HelpAfterLostRace()
    {
        // The two defaults differ on purpose of the test: without a saved result no race counts as
        // lost, and without a saved "played" flag the hint counts as already given. A velocity of
        // exactly 3 still qualifies as slow.
        if (
            Train.IsHuman
            && Train.CurrentVelocity <= ACCEL_HINT_MIN_VELOCITY
            && GameStatus.IsSinglePlayer
            && SaveManager.Instance.Load(GameConstants.SavingManagerRelated.LAST_SOLO_MISSION_FAILED_KEY, false)
            && !SaveManager.Instance.Load(
                GameConstants.SavingManagerRelated.LAST_SOLO_MISSION_FAILED_VO_PLAYED_KEY,
                true
            )
        )
        {
            Say("FTUX_ACCELERATION_HINT_2");
            // Saved as true, the flag blocks the hint until something saves false again.
            SaveManager.Instance.Save(GameConstants.SavingManagerRelated.LAST_SOLO_MISSION_FAILED_VO_PLAYED_KEY, true);
        }
    }
}
