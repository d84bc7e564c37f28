using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A row whose switch shows a preference, and saves it at every change. It also follows changes by code, as long as
/// they are made through <see cref="UserPreferences"/>.
/// </summary>
public abstract class ToggleSwitchSection : SettingsSection
{
    internal TUIToggleSwitch? _toggleSwitch;

    /// <summary>What <see cref="LoadState"/> returned when the switch last followed it.</summary>
    private bool _loadedState;

    /// <summary>The key under which <see cref="SaveState"/> saves; null if it may be any.</summary>
    protected virtual string? PreferenceKey => null;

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
    /// Also called for a tap. If the server overrides the value, <see cref="LoadState"/> does not follow the tap, and
    /// the switch must not jump back. If a listener has already saved the opposite again, it must.
    /// </summary>
    private void OnPreferenceSaved(string key, object value)
    {
        var state = LoadState();
        if (state != _loadedState || (PreferenceKey ?? key) == key && value is bool saved && saved == state)
        {
            Show(state);
        }
    }

    private void OnPreferenceDeleted(string key) => Show(LoadState());

    /// <summary>Sets the switch without saving what it shows.</summary>
    private void Show(bool state)
    {
        _loadedState = state;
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
