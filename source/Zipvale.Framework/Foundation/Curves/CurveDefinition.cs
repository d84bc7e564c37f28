namespace Zipvale.Framework;

/// <summary>How a path is turned into path points.</summary>
public enum CurveDefinition
{
    /// <summary>
    /// A number of points for each segment, at even steps of the curve's parameter, so that their distances vary.
    /// </summary>
    Legacy,

    /// <summary>A number of even steps over the whole path, and a shorter one at its end.</summary>
    Segment,

    /// <summary>Even steps of a given length.</summary>
    Distance,
}

/// <summary>Whether the handles of an anchor stay in line; for tools that edit the path.</summary>
public enum CurveType
{
    Smooth,
    Broken,
}
