namespace Zipvale.Framework;

/// <summary>An item that can be pulled out of a <see cref="DraggableScrollItemController"/>.</summary>
public class DraggableScrollDataItem : ScrollDataItem
{
    internal bool IsDraggable = true;
}
