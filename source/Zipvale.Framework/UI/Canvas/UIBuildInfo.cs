namespace Zipvale.Framework;

/// <summary>How the canvas kit was built. Kept for other games.</summary>
public static class UIBuildInfo
{
    public static bool IsTavroGames => false;
}
