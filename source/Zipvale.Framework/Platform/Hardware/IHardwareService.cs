using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The devices of this machine, by their kind: the interface that says what they can do.</summary>
public interface IHardwareService
{
    string DeviceModel { get; }

    string DeviceName { get; }

    DeviceType DeviceType { get; }

    /// <summary>In megabytes.</summary>
    int SystemMemorySize { get; set; }

    /// <summary>Adds one more device of a kind, once.</summary>
    void AddDevice<T>(T device)
        where T : class, IHardwareDevice;

    /// <summary>The device of that kind at a place in their order, 0 being the first; null beyond the last.</summary>
    T? GetDevice<T>(int index = 0)
        where T : class, IHardwareDevice;

    /// <summary>Null when there is none of that kind.</summary>
    IReadOnlyList<T?>? GetDevices<T>()
        where T : class, IHardwareDevice;

    bool TryGetDevice<T>([NotNullWhen(true)] out T? device, int index = 0)
        where T : class, IHardwareDevice;
}
