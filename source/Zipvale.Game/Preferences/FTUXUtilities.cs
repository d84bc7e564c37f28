using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Flags that keep one-time hints from being repeated. Resetting the progress keeps them.</summary>
public static class FTUXUtilities
{
    public static readonly string PAUSE_MENU_FTUX_KEY = "PAUSE_MENU_FTUX_KEY";
    public static readonly string PERFORMED_JUMP_KEY = "PERFORMED_JUMP_KEY";
    public static readonly string PLAYED_FTUX_JUMP_TRICK_LAND_HINT = "PLAYED_FTUX_JUMP_TRICK_LAND_HINT";

    /// <summary>Whether the buttons of the pause menu were explained.</summary>
    public static bool PlayedPauseMenuFTUX
    {
        get => SaveManager.Instance.Load(PAUSE_MENU_FTUX_KEY, false);
        set => SaveManager.Instance.Save(PAUSE_MENU_FTUX_KEY, value);
    }

    /// <summary>Whether the child has landed a jump with a trick.</summary>
    public static bool PerformedJump
    {
        get => SaveManager.Instance.Load(PERFORMED_JUMP_KEY, false);
        set => SaveManager.Instance.Save(PERFORMED_JUMP_KEY, value);
    }

    public static bool PlayedJumpTrickLandFTUX
    {
        get => SaveManager.Instance.Load(PLAYED_FTUX_JUMP_TRICK_LAND_HINT, false);
        set => SaveManager.Instance.Save(PLAYED_FTUX_JUMP_TRICK_LAND_HINT, value);
    }
}
