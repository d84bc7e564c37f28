namespace Zipvale.Framework;

/// <summary>What the settings offer, and under which names the preferences are kept.</summary>
public sealed class SettingsConfiguration : FilterableConfiguration
{
    public override string Key => "Settings";

    /// <summary>Installed by the game.</summary>
    public static ResetHandler? ResetHandler { get; set; }

    public override void Load()
    {
        UserPreferences.MobileDataEnabledKey = "MobileDataEnabled";
        UserPreferences.MusicEnabledKey = "MusicEnabled";
        UserPreferences.SoundEffectsEnabledKey = "SoundEffectsEnabled";
        UserPreferences.VoiceoversEnabledKey = "VoiceoversEnabled";
        base.Load();
    }

    public override void LoadFromJsonFile(JsonFile file) { }
}
