using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Whether debug displays may show.</summary>
public static class DebuggingBuildInfo
{
    public static bool IsDevelopmentBuild => Application.IsDevelopmentBuild;
}
