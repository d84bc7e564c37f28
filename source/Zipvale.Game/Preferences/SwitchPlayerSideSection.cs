using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The row of the settings that moves a single player's buttons to the other side.</summary>
public sealed class SwitchPlayerSideSection : ToggleSwitchSection
{
    protected override string PreferenceKey => ZVLUserPreferences.SwitchPlayerSideEnabledKey;

    protected override bool LoadState() => ZVLUserPreferences.SwitchPlayerSideEnabled;

    protected override void SaveState(bool isOn) => ZVLUserPreferences.SwitchPlayerSideEnabled = isOn;
}
