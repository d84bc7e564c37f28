using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Chooses between the players' accounts and those for developers.</summary>
public static class CloudSavingBuildInfo
{
    public static bool IsDevelopmentBuild => Application.IsDevelopmentBuild;
}
