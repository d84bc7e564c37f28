namespace Zipvale.Framework;

/// <summary>Where the program's sound comes out.</summary>
public interface ISpeaker : IHardwareDevice
{
    float Volume { get; }

    /// <summary>The volume as a share of the loudest, 0 to 1.</summary>
    float VolumeRatio { get; }

    /// <summary>The route, such as "Speaker", "Headphones" or "Bluetooth".</summary>
    string? AudioSource { get; }
}
