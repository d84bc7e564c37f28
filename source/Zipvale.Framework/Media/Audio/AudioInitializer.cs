/*
 * Copies the module's settings to the audio manager and then reports success. Music and effects
 * are inverted on the way, because the settings say "enabled" where the manager says "muted".
 */
namespace Zipvale.Framework;

/// <summary>Starts the audio module.</summary>
public sealed class AudioInitializer : ModuleInitializer<AudioModuleSettings>
{
    protected override bool IsModuleInitialized() => !AudioManager.IsInstanceNull;

    protected override void InitializeModule()
    {
        var manager = AudioManager.Instance;
        manager.IsMusicMuted = !Settings.IsMusicEnabled;
        manager.IsSFXMuted = !Settings.IsSoundEffectsEnabled;
        manager.IsVOEnabled = Settings.IsVoiceoversEnabled;
        manager.UseLocalizedVO = Settings.IsVoiceoverLocalized;
        manager.UseAddressableVO = Settings.IsVoiceOverAddressable;
        OnSuccess();
    }
}
