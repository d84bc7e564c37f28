using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The scroller of a carousel.</summary>
public sealed class ZVLScrollItemController : ScrollItemController
{
    /// <summary>Lays the rows end to end from the beginning, wherever they were.</summary>
    public void AdjustContainPositions() => AdjustItemContainerPosition();
}
