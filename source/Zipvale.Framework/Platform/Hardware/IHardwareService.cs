using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The devices of this machine, listed by their interface, such as <see cref="IDisplay"/>.</summary>
public interface IHardwareService
{
    string DeviceModel { get; }

    string DeviceName { get; }

    DeviceType DeviceType { get; }

    /// <summary>In megabytes.</summary>
    int SystemMemorySize { get; set; }

    /// <summary>Adds a device, unless it is already in the list.</summary>
    void AddDevice<T>(T device)
        where T : class, IHardwareDevice;

    /// <summary>Returns the device of that type at an index, or null when there are fewer devices.</summary>
    T? GetDevice<T>(int index = 0)
        where T : class, IHardwareDevice;

    /// <summary>Returns null when there is no device of that type.</summary>
    IReadOnlyList<T?>? GetDevices<T>()
        where T : class, IHardwareDevice;

    bool TryGetDevice<T>([NotNullWhen(true)] out T? device, int index = 0)
        where T : class, IHardwareDevice;
}
