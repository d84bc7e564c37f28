/*
 * Passes on the engine's development-build flag, which TNWDebug checks before opening.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class TavroNetworkBuildInfo
{
    public static bool IsDevelopmentBuild => Application.IsDevelopmentBuild;
}
