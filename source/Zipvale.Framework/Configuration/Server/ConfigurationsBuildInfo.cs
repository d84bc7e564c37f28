using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Chooses between the server for players and that for developers.</summary>
public static class ConfigurationsBuildInfo
{
    public static bool IsDevelopmentBuild => Application.IsDevelopmentBuild;
}
