using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public interface IAccelerometer : IHardwareDevice
{
    Vector3 Acceleration { get; }

    int EventCount { get; }

    /// <summary>What was measured during the last frame.</summary>
    AccelerationEvent[] Events { get; }

    AccelerationEvent GetEvent(int index);
}
