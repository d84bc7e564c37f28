namespace Zipvale.Framework;

/// <summary>How the canvas kit was built.</summary>
public static class UIBuildInfo
{
    public static bool IsTavroGames => false;
}
