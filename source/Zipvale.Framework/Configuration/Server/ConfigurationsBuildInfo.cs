using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Decides whether the production server or the development server is used.</summary>
public static class ConfigurationsBuildInfo
{
    public static bool IsDevelopmentBuild => Application.IsDevelopmentBuild;
}
