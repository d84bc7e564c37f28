using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A row whose switch shows a preference, and saves it at every change.</summary>
public abstract class ToggleSwitchSection : SettingsSection
{
    internal TUIToggleSwitch? _toggleSwitch;

    protected override void OnCreate()
    {
        base.OnCreate();
        _toggleSwitch.OrNull()?.IsOn = LoadState();
    }

    protected override void RegisterDelegates() => _toggleSwitch.OrNull()?.ValueChanged += SaveState;

    protected override void UnregisterDelegates() => _toggleSwitch.OrNull()?.ValueChanged -= SaveState;

    protected abstract bool LoadState();

    protected abstract void SaveState(bool isOn);
}

public sealed class MusicSection : ToggleSwitchSection
{
    protected override bool LoadState() => UserPreferences.MusicEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.SetMusicEnabled(isOn, saveState: true);
}

public sealed class SoundEffectsSection : ToggleSwitchSection
{
    protected override bool LoadState() => UserPreferences.SoundEffectsEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.SetSoundEffectsEnabled(isOn, saveState: true);
}

public sealed class VoiceoversSection : ToggleSwitchSection
{
    protected override bool LoadState() => UserPreferences.VoiceoversEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.SetVoiceoversEnabled(isOn, saveState: true);
}
