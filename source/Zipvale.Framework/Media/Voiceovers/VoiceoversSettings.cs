/*
 * Holds the voice-over module's settings; VoiceoversInitializer passes IsAudioEnabled, true unless
 * changed, to the manager.
 */
namespace Zipvale.Framework;

public sealed class VoiceoversSettings : ModuleSettings
{
    internal BundleSettings _bundleSettings = new();
    internal bool _isAudioEnabled = true;

    public BundleSettings BundleSettings => _bundleSettings;

    /// <summary>Whether voices are on by default.</summary>
    public bool IsAudioEnabled => _isAudioEnabled;
}
