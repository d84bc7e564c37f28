using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>What the game's players prefer, beside what every program asks.</summary>
public static class ZVLUserPreferences
{
    internal const string SwitchPlayerSideEnabledKey = "SwitchPlayerSideEnabled";

    /// <summary>In a race for one, the controls change sides: for children who use the other hand.</summary>
    public static bool SwitchPlayerSideEnabled
    {
        get => UserPreferences.Load<bool>(SwitchPlayerSideEnabledKey, false);
        set => UserPreferences.Save(SwitchPlayerSideEnabledKey, value);
    }
}
