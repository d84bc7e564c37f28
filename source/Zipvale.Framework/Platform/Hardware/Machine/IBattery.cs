using Zipvale.Engine;

namespace Zipvale.Framework;

public interface IBattery : IHardwareDevice
{
    /// <summary>From 0 to 1, or -1 where it is not known.</summary>
    float Level { get; }

    BatteryStatus Status { get; }
}
