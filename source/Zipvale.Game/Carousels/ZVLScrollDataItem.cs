using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>A scroller's entry that represents a row of cards.</summary>
public sealed class ZVLScrollDataItem : ScrollDataItem
{
    internal ZVLScrollRow _zvlScrollRow = null!;

    public ZVLScrollRow ZVLScrollRow => _zvlScrollRow;
}
