using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Keeps the devices of this machine, by what they can do.</summary>
public sealed class HardwareService : IHardwareService
{
    private readonly Dictionary<Type, List<object>> _devices = [];

    private int _systemMemorySize = Device.MemoryMegabytes;

    public int SystemMemorySize
    {
        get => _systemMemorySize;
        set => _systemMemorySize = Math.Max(value, 0);
    }

    /// <summary>Adds one more device of a kind, once.</summary>
    public void AddDevice<T>(T device)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(device);
        if (!_devices.TryGetValue(typeof(T), out var devices))
        {
            _devices.Add(typeof(T), devices = []);
        }

        if (!devices.Contains(device))
        {
            devices.Add(device);
        }
    }

    public bool TryGetDevice<T>([NotNullWhen(true)] out T? device, int index = 0)
        where T : class
    {
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        device = _devices.TryGetValue(typeof(T), out var devices) && index < devices.Count ? (T)devices[index] : null;
        return device is not null;
    }
}
