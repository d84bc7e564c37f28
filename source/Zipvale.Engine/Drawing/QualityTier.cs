namespace Zipvale.Engine;

/// <summary>Graphics performance of a device, from the weakest.</summary>
public enum QualityTier
{
    Low = 0,
    Mid = 1,
    High = 2,
}
