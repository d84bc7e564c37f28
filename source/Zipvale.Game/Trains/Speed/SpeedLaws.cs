using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// How a train's velocity changes from frame to frame, by the tuning of <see cref="EngineRacingStats"/>. The movement
/// states decide which law applies; the methods are stateless.
/// </summary>
public static class SpeedLaws
{
    /// <summary>How far taps may lift the tachometer's target above the highest zone that is unlocked.</summary>
    public const float VELOCITY_CAP_OVERSHOOT = 1.12f;

    private const float SMOOTH_DAMP_TIME = 0.05f;
    private const float DECELERATION_DURATION = 3;

    /// <summary>A tap lifts the velocity that the train strives for.</summary>
    public static float TargetAfterTap(EngineRacingStats stats, float target, float floor, float top) =>
        Clamp(target + stats.TapAcceleration, floor, top * stats.TargetVelocityCapMultiplier);

    /// <summary>
    /// Between taps the velocity climbs towards its target, while both fall: gently at rest, hard near the top speed.
    /// </summary>
    /// <param name="grace">0 while a tap still holds the fall off, else 1.</param>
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

    /// <summary>Strong at first, evening out towards the end of a ramp, from 0 to 1.</summary>
    public static float Surge(float ratio) => Easing.Evaluate(Ease.OutExpo, ratio);

    /// <summary>The velocity for which an autopilot stretch strives.</summary>
    public static float AutopilotTarget(EngineRacingStats stats, float velocity) =>
        velocity < stats.AutopilotStateMinVelocity ? stats.AutopilotStateMinVelocity
        : stats.AutopilotStateMaxVelocity > 0 ? MathF.Min(velocity, stats.AutopilotStateMaxVelocity)
        : velocity;

    /// <summary>Nearer to the target by a share of the way, however long the frame never beyond it.</summary>
    public static float Approach(float velocity, float target, float timeToReachTarget, float seconds) =>
        timeToReachTarget > 0 ? Interpolation.Lerp(velocity, target, seconds / timeToReachTarget) : target;

    /// <summary>After the finish a train rolls out.</summary>
    public static float Finish(EngineRacingStats stats, float velocity, float seconds) =>
        Clamp(velocity - velocity * seconds / DECELERATION_DURATION, 0, stats.TapMaxVelocity);

    /// <summary>A tap in the countdown drives the needle's target up.</summary>
    public static float NeedleTargetAfterTap(EngineRacingStats stats, float target, float cap) =>
        Math.Clamp(target + stats.InitialBoostMeterTapPercent, 0, cap * VELOCITY_CAP_OVERSHOOT);

    /// <summary>The needle follows its target quickly; both fall back, the faster the higher they stand.</summary>
    public static float Needle(EngineRacingStats stats, float ratio, ref float target, float cap, float seconds)
    {
        // Every frame starts without velocity, which slows the needle a little.
        var velocity = 0f;
        ratio = Interpolation.SmoothDamp(ratio, target, ref velocity, SMOOTH_DAMP_TIME, seconds);
        var loss =
            stats.InitialBoostBaseMeterLossPercent
            * (1 + (stats.InitialBoostMeterLossMultiplier - 1) * ratio)
            * seconds;
        // Below 0 it would swallow the first tap of a child who waits.
        target = MathF.Max(target - loss, 0);
        return Math.Clamp(ratio - loss, 0, cap);
    }

    /// <summary>The lower bound wins: a boost's floor may lie above the top speed of taps.</summary>
    private static float Clamp(float value, float min, float max) =>
        value < min ? min
        : value > max ? MathF.Max(min, max)
        : value;
}
