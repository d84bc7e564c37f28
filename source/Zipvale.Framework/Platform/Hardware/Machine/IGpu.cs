namespace Zipvale.Framework;

/// <summary>The graphics card. Numbers that the driver does not give are 0.</summary>
public interface IGpu : IHardwareDevice
{
    int ID { get; }

    bool IsMultiThreaded { get; }

    /// <summary>In megabytes.</summary>
    int MemorySize { get; }

    string Name { get; }

    /// <summary>The version of the shading language that is used, times ten.</summary>
    int ShaderLevel { get; }

    string Type { get; }

    bool UvStartsAtTop { get; }

    string Vendor { get; }

    int VendorID { get; }

    string Version { get; }
}
