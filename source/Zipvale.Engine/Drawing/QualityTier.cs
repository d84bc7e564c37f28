namespace Zipvale.Engine;

/// <summary>How much a device can draw, from the weakest.</summary>
public enum QualityTier
{
    Low = 0,
    Mid = 1,
    High = 2,
}
