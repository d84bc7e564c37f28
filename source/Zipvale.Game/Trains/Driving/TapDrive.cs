using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Drives a train by taps. Each tap raises a target velocity, which the train approaches; the train's own velocity
/// stays between a floor and a top speed.
/// </summary>
internal sealed class TapDrive
{
    private readonly Timer _gracePeriodTimer = new(0) { IsHandlingPauseManager = true };

    /// <summary>0 in the grace period after a tap, in which the velocity does not fall; otherwise 1.</summary>
    private float _decelerationGracePeriodValue = 1;
    private float _targetVelocity;

    public TapDrive() => _gracePeriodTimer.OnDone = () => _decelerationGracePeriodValue = 1;

    public void Begin(float velocity, float top)
    {
        _decelerationGracePeriodValue = 1;
        _targetVelocity = MathF.Min(velocity, top);
    }

    public void Tap(EngineRacingStats stats, float floor, float top)
    {
        stats.HasTapped = true;
        _targetVelocity = SpeedLaws.TargetAfterTap(stats, _targetVelocity, floor, top);
        _decelerationGracePeriodValue = 0;
        _gracePeriodTimer.Start(stats.TapDecelerationGracePeriod);
    }

    /// <summary>The velocity after this frame.</summary>
    public float Step(EngineRacingStats stats, float velocity, float floor, float top)
    {
        _gracePeriodTimer.Update();
        return SpeedLaws.Roll(
            stats,
            velocity,
            ref _targetVelocity,
            _decelerationGracePeriodValue,
            floor,
            top,
            Time.DeltaTime
        );
    }
}
