using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The engine's gyroscope as an <see cref="IGyroscope"/>. Not used at present, because
/// <see cref="Sensors.HasGyroscope"/> is always false.
/// </summary>
public sealed class GenericGyroscope(Gyroscope gyroscope) : IGyroscope
{
    private readonly Gyroscope _gyroscope = gyroscope ?? throw new ArgumentNullException(nameof(gyroscope));

    public Quaternion Attitude => _gyroscope.Attitude;

    public bool IsEnabled
    {
        get => _gyroscope.IsEnabled;
        set => _gyroscope.IsEnabled = value;
    }

    public Vector3 Gravity => _gyroscope.Gravity;

    public Vector3 RotationRate => _gyroscope.RotationRate;

    public Vector3 RotationRateUnbiased => _gyroscope.RotationRateUnbiased;

    public float UpdateInterval => _gyroscope.UpdateInterval;

    public Vector3 UserAcceleration => _gyroscope.UserAcceleration;
}
