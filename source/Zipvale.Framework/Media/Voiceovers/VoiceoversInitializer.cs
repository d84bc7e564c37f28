/*
 * Applies the configured audio switch to the voice-over manager and reports success; an existing
 * manager instance counts as initialized.
 */
namespace Zipvale.Framework;

/// <summary>Starts the voice-over module.</summary>
public sealed class VoiceoversInitializer : ModuleInitializer<VoiceoversSettings>
{
    protected override bool IsModuleInitialized() => !VoiceoverManager.IsInstanceNull;

    protected override void InitializeModule()
    {
        VoiceoverManager.Instance.IsEnabled = Settings.IsAudioEnabled;
        OnSuccess();
    }
}
