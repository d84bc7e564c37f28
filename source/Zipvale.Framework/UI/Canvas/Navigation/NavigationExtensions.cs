using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Kept for other games.</summary>
public static class NavigationExtensions
{
    /// <summary>A copy with the same mode, wrapping and links.</summary>
    public static Navigation Clone(this Navigation navigation) => navigation;
}
