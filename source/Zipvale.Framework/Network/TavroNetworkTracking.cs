namespace Zipvale.Framework;

/// <summary>A player's record among the maker's games.</summary>
public sealed class TavroNetworkTracking
{
    /// <summary>How often the player has installed this game, this time included.</summary>
    public int TotalNbInstall { get; set; }
}
