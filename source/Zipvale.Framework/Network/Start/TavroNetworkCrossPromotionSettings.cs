namespace Zipvale.Framework;

/// <summary>In megabytes.</summary>
public enum DeviceMemory
{
    _512_Or_Lower = 512,
}

public sealed class TavroNetworkCrossPromotionSettings : ModuleSettings
{
    internal bool _shouldRequestChangeLayer = true;

    /// <summary>
    /// Whether cross-promotion is disabled on devices with no more memory than <see cref="UnSupportedMemory"/>.
    /// </summary>
    public bool DisabledOnLowEnd { get; set; }
    public DeviceMemory UnSupportedMemory { get; set; } = DeviceMemory._512_Or_Lower;
    public bool ShouldRequestChangeLayer => _shouldRequestChangeLayer;
}
