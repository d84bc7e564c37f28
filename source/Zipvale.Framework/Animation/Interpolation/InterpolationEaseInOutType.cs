namespace Zipvale.Framework;

/// <summary>The easing of an <see cref="InterpolationAnimation"/>.</summary>
public enum InterpolationEaseInOutType
{
    Linear = 0,

    /// <summary>Slow at both ends.</summary>
    Quad = 1,

    /// <summary>Slow at the start.</summary>
    Expo = 2,

    /// <summary>Slower yet at the start.</summary>
    Cubique = 3,

    /// <summary>Slow at the end.</summary>
    QuadEaseOut = 4,
}
