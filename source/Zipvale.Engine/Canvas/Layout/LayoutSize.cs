namespace Zipvale.Engine;

/// <summary>The values are the indices of a vector's parts.</summary>
public enum Axis
{
    Horizontal = 0,
    Vertical = 1,
}

/// <summary>The room that something asks for along one axis; a negative value leaves that wish to others.</summary>
/// <param name="Flexible">Its share of the room that is left when all have what they prefer.</param>
public readonly record struct LayoutSize(float Least, float Preferred, float Flexible = 0);

/// <summary>A component that has a say in how large its object is in a layout.</summary>
public interface ILayoutSource
{
    /// <summary>When this is asked for the height, the widths are final and the children are measured.</summary>
    LayoutSize Measure(Axis axis);
}
