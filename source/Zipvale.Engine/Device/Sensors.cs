using System.Numerics;

namespace Zipvale.Engine;

/// <summary>The sensors of a handheld device. A desktop has none: they read as on a device that lies still.</summary>
public static class Sensors
{
    public static bool HasAccelerometer => false;

    public static bool HasGyroscope => false;

    public static Vector3 Acceleration => Vector3.Zero;

    /// <summary>The readings of the last frame.</summary>
    public static AccelerationEvent[] AccelerationEvents => [];

    public static Compass Compass { get; } = new();

    public static Gyroscope Gyroscope { get; } = new();
}

public readonly record struct AccelerationEvent(Vector3 Acceleration, float DeltaTime);

/// <summary>Headings are in degrees, the time of the reading in seconds.</summary>
public sealed class Compass
{
    public bool IsEnabled { get; set; }
    public float HeadingAccuracy { get; init; }
    public float MagneticHeading { get; init; }
    public float TrueHeading { get; init; }
    public Vector3 RawVector { get; init; }
    public double Timestamp { get; init; }
}

public sealed class Gyroscope
{
    public bool IsEnabled { get; set; }
    public Quaternion Attitude { get; init; } = Quaternion.Identity;
    public Vector3 Gravity { get; init; }
    public Vector3 RotationRate { get; init; }
    public Vector3 RotationRateUnbiased { get; init; }
    public Vector3 UserAcceleration { get; init; }

    /// <summary>In seconds.</summary>
    public float UpdateInterval { get; init; }
}
