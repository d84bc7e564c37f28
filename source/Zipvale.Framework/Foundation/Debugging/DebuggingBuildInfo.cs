using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Tells whether developers' displays may show.</summary>
public static class DebuggingBuildInfo
{
    public static bool IsDevelopmentBuild => Application.IsDevelopmentBuild;
}
