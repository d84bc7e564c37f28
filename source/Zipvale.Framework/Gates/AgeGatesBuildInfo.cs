using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>How the gates were built; only a development build shows answers.</summary>
public static class AgeGatesBuildInfo
{
    public static bool IsDevelopmentBuild => Application.IsDevelopmentBuild;
}
