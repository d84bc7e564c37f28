/*
 * Describes a compass that can be switched on and off, with headings relative to magnetic and to
 * true north.
 */
using System.Numerics;

namespace Zipvale.Framework;

/// <summary>Headings are in degrees.</summary>
public interface ICompass : IHardwareDevice
{
    float HeadingAccuracy { get; }

    bool IsEnabled { get; set; }

    float MagneticHeading { get; }

    Vector3 RawVector { get; }

    /// <summary>In seconds.</summary>
    double Timestamp { get; }

    float TrueHeading { get; }
}
