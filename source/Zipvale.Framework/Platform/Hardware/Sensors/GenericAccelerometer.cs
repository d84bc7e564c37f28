/*
 * Passes on the engine's accelerometer readings; EventCount and GetEvent fetch the events anew, so
 * loops should keep the array.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Kept for other games.</summary>
public sealed class GenericAccelerometer : IAccelerometer
{
    public Vector3 Acceleration => Sensors.Acceleration;

    public int EventCount => Events.Length;

    public AccelerationEvent[] Events => Sensors.AccelerationEvents;

    public AccelerationEvent GetEvent(int index) => Events[index];
}
