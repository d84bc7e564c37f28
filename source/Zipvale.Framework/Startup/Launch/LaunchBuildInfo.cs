namespace Zipvale.Framework;

/// <summary>What the launch module knows about the build.</summary>
public static class LaunchBuildInfo
{
    public static bool IsDevelopmentBuild => false;
}
