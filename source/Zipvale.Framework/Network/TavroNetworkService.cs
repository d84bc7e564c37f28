namespace Zipvale.Framework;

/// <summary>What the maker's games know of a player together.</summary>
public static class TavroNetworkService
{
    /// <summary>The player's record has been read.</summary>
    public static bool IsReady => UserTelemetry is not null;

    /// <summary>Null until <see cref="IsReady"/>.</summary>
    public static TavroNetworkTracking? UserTelemetry { get; internal set; }
}
