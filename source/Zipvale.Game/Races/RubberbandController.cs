/*
 * Compares the distances of both trains at intervals and shortens the boost cooldown of the one
 * behind. Two timers take turns: the check timer runs CheckDistance, which either restarts it or,
 * after a successful reduction, starts the cooldown timer, whose end restarts the check timer.
 * Init must set the callbacks before Activate, and the timers advance only while IsActive is true.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Helps the child who is behind in a race of two: the wider the gap, the sooner its boost is ready.</summary>
public class RubberbandController : Component
{
    private const float DISTANCE_CHECK_DELAY = 2;
    private const float DISTANCE_FOR_REDUCTION = 200;
    private const float REDUCTION_IN_SECONDS_PER_DISTANCE = 2;

    private readonly Timer _checkDistanceTimer = new(DISTANCE_CHECK_DELAY) { IsHandlingPauseManager = true };
    /// <summary>
    /// Gets its real duration at each start, from the boost of the train that was helped.
    /// </summary>
    private readonly Timer _cooldownTimer = new(0) { IsHandlingPauseManager = true };

    public bool IsActive { get; private set; }

    public void Init()
    {
        _checkDistanceTimer.OnDone = CheckDistance;
        _cooldownTimer.OnDone = _checkDistanceTimer.Restart;
    }

    protected override void Update()
    {
        if (IsActive)
        {
            _checkDistanceTimer.Update();
            _cooldownTimer.Update();
        }
    }

    public void Activate()
    {
        IsActive = true;
        _checkDistanceTimer.Start();
    }

    public void Deactivate()
    {
        IsActive = false;
        // Both are reset, so that no wait is carried over into the next activation.
        _checkDistanceTimer.Reset();
        _cooldownTimer.Reset();
    }

    /// <summary>
    /// While inactive this sets false, so no pause is left behind for a later activation.
    /// </summary>
    public void Pause() => _checkDistanceTimer.IsPaused = _cooldownTimer.IsPaused = IsActive;

    /// <summary>
    /// Resumes only the timer that was running: <see cref="Timer.Resume"/> would start the other one too.
    /// </summary>
    public void Resume() => _checkDistanceTimer.IsPaused = _cooldownTimer.IsPaused = false;

    public void Reset() => Deactivate();

    public void CleanUp() => Deactivate();

    /// <summary>Returns the reduction in seconds.</summary>
    public static float GetBoostCooldownReduction(float distance) =>
        MathF.Floor(distance / DISTANCE_FOR_REDUCTION) * REDUCTION_IN_SECONDS_PER_DISTANCE;

    private void CheckDistance()
    {
        var race = GameSceneServices.Instance!.RaceController;
        var (left, right) = (race.TrainControllerLeft!, race.TrainControllerRight!);
        // On a tie this picks the right train, but the gap of 0 then gives no reduction.
        var trailing = left.TotalDistance >= right.TotalDistance ? right : left;
        // Only full steps of 200 count: a gap of 450 gives 2 steps and 4 seconds, a gap of 199
        // gives nothing.
        var reduction = GetBoostCooldownReduction(MathF.Abs(left.TotalDistance - right.TotalDistance));
        if (reduction > 0 && trailing.PlayerRaceUI!.PlayerControls.TryReduceBoostCooldown(reduction))
        {
            // Waits for the length of a boost before checking again, so that one gap is not
            // rewarded repeatedly in quick succession.
            _cooldownTimer.Start(trailing.EngineRacingStats.BoostDuration);
        }
        else
        {
            _checkDistanceTimer.Restart();
        }
    }
}
