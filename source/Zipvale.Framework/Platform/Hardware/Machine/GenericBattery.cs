/*
 * Passes the battery's level and status on, read anew each time.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class GenericBattery : IBattery
{
    public float Level => Device.BatteryLevel;

    public BatteryStatus Status => Device.BatteryStatus;
}
