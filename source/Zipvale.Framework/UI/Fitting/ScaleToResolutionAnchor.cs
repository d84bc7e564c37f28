namespace Zipvale.Framework;

/// <summary>The side of an object that stays in place when it is enlarged.</summary>
public enum ScaleToResolutionAnchor
{
    None = 0,
    Left = 1,
    Right = 2,
    Bottom = 3,
    Top = 4,
}
