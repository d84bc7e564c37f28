namespace Zipvale.Engine;

/// <summary>The values are the indices of a vector's components.</summary>
public enum Axis
{
    Horizontal = 0,
    Vertical = 1,
}

/// <summary>
/// The size that a component requests along one axis; a negative value leaves it to other components.
/// </summary>
/// <param name="Flexible">Its share of the space that is left when all elements have their preferred size.</param>
public readonly record struct LayoutSize(float Least, float Preferred, float Flexible = 0);

/// <summary>A component that requests a size for its object in a layout.</summary>
public interface ILayoutSource
{
    /// <summary>When this is called for the height, the widths are final and the children are measured.</summary>
    LayoutSize Measure(Axis axis);
}
