/*
 * Copies the pen's state from the Android activity into static fields once per frame, so that
 * reads within a frame agree. The static constructor hooks OnPreUpdate into the frame loop on the
 * first use of the class. OnPreUpdate converts the activity's angles to those of IStylus, and Tilt
 * derives a direction from them on demand.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Reads the pen from the activity before every frame's updates. All instances share the reading.</summary>
public sealed class AndroidStylus : IStylus
{
    private const float HalfPI = MathF.PI / 2;
    private const float TwoPI = MathF.Tau;

    private static Readings? s_activity;
    private static float s_altitudeAngle;
    private static float s_azimuthAngle;
    private static Vector2 s_position;
    private static float s_pressure;

    static AndroidStylus() => FrameLoopHooks.AddSubsystem<PreUpdatePhase>(typeof(AndroidStylus), OnPreUpdate);

    public float AltitudeAngle => s_altitudeAngle;

    public float AzimuthAngle => s_azimuthAngle;

    public Vector2 Position => s_position;

    public float Pressure => s_pressure;

    public Vector2 Tilt => ToUnitCirclePoint(s_altitudeAngle, s_azimuthAngle);

    /// <summary>
    /// Turns the angles into a point in the unit circle and throws if either is out of range. An
    /// altitude of a quarter turn gives radius 0, half of that 0.5, and 0 gives 1. With radius 0.5
    /// and an azimuth of a quarter turn, the result is (0, -0.5).
    /// </summary>
    public static Vector2 ToUnitCirclePoint(float altitude, float azimuth)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(altitude, 0);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(altitude, HalfPI);
        ArgumentOutOfRangeException.ThrowIfLessThan(azimuth, 0);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(azimuth, TwoPI);
        // Two zero angles count as no pen; without this case they would give (1, 0).
        if (Interpolation.IsNear(altitude, 0) && Interpolation.IsNear(azimuth, 0))
        {
            return Vector2.Zero;
        }

        var radius = Math.Clamp((altitude - HalfPI) / -HalfPI, 0, 1);
        return new Vector2(MathF.Cos(azimuth), -MathF.Sin(azimuth)) * radius;
    }

    public override string ToString() =>
        FormattableString.Invariant(
            $"AndroidStylus (AltitudeAngle={AltitudeAngle}, AzimuthAngle={AzimuthAngle}, Position={Position}, Pressure={Pressure}, Tilt={Tilt})"
        );

    private static void OnPreUpdate()
    {
        // Tries again in each frame until there is an activity, then keeps its bindings.
        s_activity ??= Readings.OfCurrentActivity();
        if (s_activity is not { } activity)
        {
            return;
        }

        var (tilt, orientation) = (activity.Tilt(), activity.Orientation());
        // Tilt is measured from the upright, altitude from the surface, so a tilt of a quarter
        // turn gives 0. A tilt near 0 is taken as no reading and also gives 0.
        s_altitudeAngle = Interpolation.IsNear(tilt, 0) ? 0 : HalfPI - tilt;
        // Shifts the range from -PI..PI to 0..2 PI, adds a quarter turn and wraps: -PI/2 becomes
        // PI, and PI/2 becomes 0. The remainder keeps the angle within what ToUnitCirclePoint
        // accepts.
        s_azimuthAngle = Interpolation.IsNear(orientation, 0)
            ? 0
            : (Math.Clamp(orientation + MathF.PI, 0, TwoPI) + HalfPI) % TwoPI;
        s_position = new Vector2(activity.X(), activity.Y());
        s_pressure = activity.Pressure();
        // Comes last, so that it cannot disturb the values read above.
        activity.Reset();
    }

    /// <summary>The activity's members, which are looked up only once, because calls by name allocate memory.</summary>
    private sealed class Readings(JavaObject activity)
    {
        public Func<float> Tilt { get; } = activity.BindField<float>("mStylusTilt");
        public Func<float> Orientation { get; } = activity.BindField<float>("mStylusOrientation");
        public Func<float> X { get; } = activity.BindField<float>("mStylusPositionX");
        public Func<float> Y { get; } = activity.BindField<float>("mStylusPositionY");
        public Func<float> Pressure { get; } = activity.BindField<float>("mStylusPressure");
        public Action Reset { get; } = activity.BindMethod("resetStylus");

        public static Readings? OfCurrentActivity() =>
            JavaObject.CurrentActivity is { } activity ? new(activity) : null;
    }
}
