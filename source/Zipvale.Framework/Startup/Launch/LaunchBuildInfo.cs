namespace Zipvale.Framework;

/// <summary>The build information of the launch module. Kept for other games.</summary>
public static class LaunchBuildInfo
{
    public static bool IsDevelopmentBuild => false;
}
