using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A range of numbers.</summary>
public readonly record struct MinMaxFloat(float Min, float Max)
{
    /// <summary>The value at a ratio, which is clamped to 0..1.</summary>
    public float Lerp(float ratio) => Interpolation.Lerp(Min, Max, ratio);
}
