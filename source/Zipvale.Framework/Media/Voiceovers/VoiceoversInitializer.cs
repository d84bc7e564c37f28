namespace Zipvale.Framework;

/// <summary>Brings the voices at start-up.</summary>
public sealed class VoiceoversInitializer : ModuleInitializer<VoiceoversSettings>
{
    protected override bool IsModuleInitialized() => !VoiceoverManager.IsInstanceNull;

    protected override void InitializeModule()
    {
        VoiceoverManager.Instance.IsEnabled = Settings.IsAudioEnabled;
        OnSuccess();
    }
}
