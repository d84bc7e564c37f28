/*
 * Passes the engine's development-build flag on to the framework, reading it afresh on each
 * access.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

public static class AdvertisingBuildInfo
{
    public static bool IsDevelopmentBuild => Application.IsDevelopmentBuild;
}
