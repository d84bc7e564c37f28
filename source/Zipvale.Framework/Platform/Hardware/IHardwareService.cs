using System.Diagnostics.CodeAnalysis;

namespace Zipvale.Framework;

/// <summary>The devices of this machine, by what they can do.</summary>
public interface IHardwareService
{
    /// <summary>In megabytes.</summary>
    int SystemMemorySize { get; set; }

    /// <summary>The device of that kind at a place in their order, 0 being the first.</summary>
    bool TryGetDevice<T>([NotNullWhen(true)] out T? device, int index = 0)
        where T : class;
}
