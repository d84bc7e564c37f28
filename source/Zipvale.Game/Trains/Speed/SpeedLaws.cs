using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// How a train's velocity changes from frame to frame, by the tuning of <see cref="EngineRacingStats"/>. The movement
/// states decide which law applies; the methods are stateless.
/// </summary>
public static class SpeedLaws
{
    /// <summary>Factor by which taps may lift the tachometer's target above the highest unlocked zone.</summary>
    public const float VELOCITY_CAP_OVERSHOOT = 1.12f;

    private const float SMOOTH_DAMP_TIME = 0.05f;
    private const float DECELERATION_DURATION = 3;

    /// <summary>Returns the train's target velocity after a tap.</summary>
    public static float TargetAfterTap(EngineRacingStats stats, float target, float floor, float top) =>
        Clamp(target + stats.TapAcceleration, floor, top * stats.TargetVelocityCapMultiplier);

    /// <summary>
    /// Returns the velocity after a frame of driving by taps. The velocity rises towards its target, but both also
    /// decay: slowly at low speed, quickly near the top speed.
    /// </summary>
    /// <param name="grace">0 in the grace period after a tap, in which nothing falls; otherwise 1.</param>
    public static float Roll(
        EngineRacingStats stats,
        float velocity,
        ref float target,
        float grace,
        float floor,
        float top,
        float seconds
    )
    {
        var climbed = velocity + seconds * MathF.Max((target - velocity) / stats.TimeToReachTargetVelocity, 0);
        var strength = Easing.Evaluate(Ease.InSine, Math.Clamp(climbed / top, 0, 1));
        var fall = grace * stats.TapDeceleration * (1 + (stats.TapDecelerationMultiplier - 1) * strength) * seconds;
        target = Clamp(target + fall, floor, top * stats.TargetVelocityCapMultiplier);
        return Clamp(climbed + fall, floor, top);
    }

    public static float Boost(EngineRacingStats stats, float velocity, float acceleration, float seconds) =>
        Clamp(velocity + acceleration * seconds, 0, stats.BoostMaxVelocity);

    /// <summary>Returns the progress of an acceleration, from 0 to 1: fast at first, slow towards the end.</summary>
    public static float Surge(float ratio) => Easing.Evaluate(Ease.OutExpo, ratio);

    /// <summary>Returns the target velocity of an autopilot stretch.</summary>
    public static float AutopilotTarget(EngineRacingStats stats, float velocity) =>
        velocity < stats.AutopilotStateMinVelocity ? stats.AutopilotStateMinVelocity
        : stats.AutopilotStateMaxVelocity > 0 ? MathF.Min(velocity, stats.AutopilotStateMaxVelocity)
        : velocity;

    /// <summary>Moves a velocity towards its target by a share of the difference, but never beyond it.</summary>
    public static float Approach(float velocity, float target, float timeToReachTarget, float seconds) =>
        timeToReachTarget > 0 ? Interpolation.Lerp(velocity, target, seconds / timeToReachTarget) : target;

    /// <summary>Returns the velocity of a train that rolls out after the finish.</summary>
    public static float Finish(EngineRacingStats stats, float velocity, float seconds) =>
        Clamp(velocity - velocity * seconds / DECELERATION_DURATION, 0, stats.TapMaxVelocity);

    /// <summary>Returns the needle's target after a tap in the countdown.</summary>
    public static float NeedleTargetAfterTap(EngineRacingStats stats, float target, float cap) =>
        Math.Clamp(target + stats.InitialBoostMeterTapPercent, 0, cap * VELOCITY_CAP_OVERSHOOT);

    /// <summary>
    /// Returns the needle's position after a frame. The needle follows its target quickly, and both fall back, faster
    /// from a higher position.
    /// </summary>
    public static float Needle(EngineRacingStats stats, float ratio, ref float target, float cap, float seconds)
    {
        // Every frame starts without velocity, which slows the needle a little.
        var velocity = 0f;
        ratio = Interpolation.SmoothDamp(ratio, target, ref velocity, SMOOTH_DAMP_TIME, seconds);
        var loss =
            stats.InitialBoostBaseMeterLossPercent
            * (1 + (stats.InitialBoostMeterLossMultiplier - 1) * ratio)
            * seconds;
        // If the target fell below 0, the first tap of a child who waits would have no effect.
        target = MathF.Max(target - loss, 0);
        return Math.Clamp(ratio - loss, 0, cap);
    }

    /// <summary>
    /// Clamps a value. If `min` is above `max`, `min` wins, because a boost's floor may be above the top speed of taps.
    /// </summary>
    private static float Clamp(float value, float min, float max) =>
        value < min ? min
        : value > max ? MathF.Max(min, max)
        : value;
}
