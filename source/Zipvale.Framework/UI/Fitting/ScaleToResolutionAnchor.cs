namespace Zipvale.Framework;

/// <summary>The side that an object holds on to while it grows.</summary>
public enum ScaleToResolutionAnchor
{
    None = 0,
    Left = 1,
    Right = 2,
    Bottom = 3,
    Top = 4,
}
