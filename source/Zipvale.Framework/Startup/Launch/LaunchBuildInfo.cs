namespace Zipvale.Framework;

/// <summary>The build information of the launch module.</summary>
public static class LaunchBuildInfo
{
    public static bool IsDevelopmentBuild => false;
}
