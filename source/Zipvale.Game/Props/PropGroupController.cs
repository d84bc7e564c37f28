using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The groups of props of a track.</summary>
public sealed class PropGroupController : Component
{
    /// <summary>How much a track needs its props, the least needed first.</summary>
    public enum ePropTier
    {
        Unassigned = 0,
        Tier3 = 1,
        Tier2 = 2,
        Tier1 = 3,
        Required = 4,
    }
}
