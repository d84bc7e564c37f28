/*
 * Adapts the engine's compass to ICompass; nothing is cached, so each read, and each change of
 * IsEnabled, goes to the wrapped object.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class GenericCompass(Compass compass) : ICompass
{
    /// <summary>
    /// A null compass fails at construction, not at the first reading.
    /// </summary>
    private readonly Compass _compass = compass ?? throw new ArgumentNullException(nameof(compass));

    public float HeadingAccuracy => _compass.HeadingAccuracy;

    public bool IsEnabled
    {
        get => _compass.IsEnabled;
        set => _compass.IsEnabled = value;
    }

    public float MagneticHeading => _compass.MagneticHeading;

    public Vector3 RawVector => _compass.RawVector;

    public double Timestamp => _compass.Timestamp;

    public float TrueHeading => _compass.TrueHeading;
}
