using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The game's own preferences, in addition to the framework's.</summary>
public static class ZVLUserPreferences
{
    internal const string SwitchPlayerSideEnabledKey = "SwitchPlayerSideEnabled";

    /// <summary>Whether a single player's controls change sides, for children who use the other hand.</summary>
    public static bool SwitchPlayerSideEnabled
    {
        get => UserPreferences.Load<bool>(SwitchPlayerSideEnabledKey, false);
        set => UserPreferences.Save(SwitchPlayerSideEnabledKey, value);
    }
}
