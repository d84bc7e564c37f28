using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A row whose switch shows a preference, and saves it at every change. It also follows changes by code, as long as
/// they are made through <see cref="UserPreferences"/>.
/// </summary>
public abstract class ToggleSwitchSection : SettingsSection
{
    internal TUIToggleSwitch? _toggleSwitch;

    /// <summary>What <see cref="LoadState"/> returned last; null before the first time.</summary>
    private bool? _shownState;

    protected override void RegisterDelegates()
    {
        UserPreferences.PreferenceSaved += OnPreferenceSaved;
        UserPreferences.PreferenceDeleted += OnPreferenceDeleted;
        ShowState();
    }

    protected override void UnregisterDelegates()
    {
        UserPreferences.PreferenceSaved -= OnPreferenceSaved;
        UserPreferences.PreferenceDeleted -= OnPreferenceDeleted;
        _toggleSwitch.OrNull()?.ValueChanged -= SaveState;
    }

    protected abstract bool LoadState();

    protected abstract void SaveState(bool isOn);

    private void OnPreferenceSaved(string key, object value) => ShowState();

    private void OnPreferenceDeleted(string key) => ShowState();

    /// <summary>
    /// Sets the switch without saving what it shows. A tap stays visible where <see cref="LoadState"/> does not follow
    /// it, as for a value that the server overrides.
    /// </summary>
    private void ShowState()
    {
        if (_toggleSwitch != null)
        {
            _toggleSwitch.ValueChanged -= SaveState;
            var state = LoadState();
            if (state != _shownState)
            {
                _shownState = state;
                _toggleSwitch.IsOn = state;
            }

            _toggleSwitch.ValueChanged += SaveState;
        }
    }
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
