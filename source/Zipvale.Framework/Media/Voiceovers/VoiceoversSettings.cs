namespace Zipvale.Framework;

public sealed class VoiceoversSettings : ModuleSettings
{
    internal BundleSettings _bundleSettings = new();
    internal bool _isAudioEnabled = true;

    public BundleSettings BundleSettings => _bundleSettings;

    /// <summary>Whether voices are heard before the player has chosen.</summary>
    public bool IsAudioEnabled => _isAudioEnabled;
}
