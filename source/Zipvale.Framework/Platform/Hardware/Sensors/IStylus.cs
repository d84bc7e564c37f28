using System.Numerics;

namespace Zipvale.Framework;

/// <summary>A pen on the screen, as it is in this frame. Angles are in radians.</summary>
public interface IStylus : IHardwareDevice
{
    /// <summary>From 0 (lying flat, or absent) to a quarter turn (upright).</summary>
    float AltitudeAngle { get; }

    /// <summary>From 0 to below a whole turn.</summary>
    float AzimuthAngle { get; }

    Vector2 Position { get; }

    float Pressure { get; }

    /// <summary>
    /// The direction in which the tip points, with y upwards; the length is 0 when upright and 1 when lying flat.
    /// </summary>
    Vector2 Tilt { get; }
}
