using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A row whose switch shows a preference, and saves it at every change. It also follows changes by code, as long as
/// they are made through <see cref="UserPreferences"/>.
/// </summary>
public abstract class ToggleSwitchSection : SettingsSection
{
    internal TUIToggleSwitch? _toggleSwitch;

    /// <summary>
    /// The key under which <see cref="SaveState"/> saves. Without it, the switch jumps back when the server overrides the
    /// value.
    /// </summary>
    protected virtual string? PreferenceKey => null;

    private bool IsOverridden => PreferenceKey is { } key && SaveManager.Instance.Overrides.ContainsKey(key);

    protected override void RegisterDelegates()
    {
        UserPreferences.PreferenceSaved += OnPreferenceSaved;
        UserPreferences.PreferenceDeleted += OnPreferenceDeleted;
        Show(LoadState());
    }

    protected override void UnregisterDelegates()
    {
        UserPreferences.PreferenceSaved -= OnPreferenceSaved;
        UserPreferences.PreferenceDeleted -= OnPreferenceDeleted;
        _toggleSwitch.OrNull()?.ValueChanged -= SaveState;
    }

    protected abstract bool LoadState();

    protected abstract void SaveState(bool isOn);

    /// <summary>
    /// Also called for a tap, which another listener may have undone by now. <see cref="LoadState"/> does not follow any tap
    /// if the server overrides the value, and so the switch stays as it is then.
    /// </summary>
    private void OnPreferenceSaved(string key, object value)
    {
        if (!IsOverridden)
        {
            Show(LoadState());
        }
    }

    private void OnPreferenceDeleted(string key) => Show(LoadState());

    /// <summary>Sets the switch without saving what it shows.</summary>
    private void Show(bool state)
    {
        if (_toggleSwitch != null)
        {
            _toggleSwitch.ValueChanged -= SaveState;
            _toggleSwitch.IsOn = state;
            _toggleSwitch.ValueChanged += SaveState;
        }
    }
}

public sealed class MusicSection : ToggleSwitchSection
{
    protected override string PreferenceKey => UserPreferences.MusicEnabledKey;

    protected override bool LoadState() => UserPreferences.MusicEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.SetMusicEnabled(isOn, saveState: true);
}

public sealed class SoundEffectsSection : ToggleSwitchSection
{
    protected override string PreferenceKey => UserPreferences.SoundEffectsEnabledKey;

    protected override bool LoadState() => UserPreferences.SoundEffectsEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.SetSoundEffectsEnabled(isOn, saveState: true);
}

public sealed class VoiceoversSection : ToggleSwitchSection
{
    protected override string PreferenceKey => UserPreferences.VoiceoversEnabledKey;

    protected override bool LoadState() => UserPreferences.VoiceoversEnabled;

    protected override void SaveState(bool isOn) => UserPreferences.SetVoiceoversEnabled(isOn, saveState: true);
}
