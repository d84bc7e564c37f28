namespace Zipvale.Framework;

/// <summary>What a gate ends with.</summary>
public enum AgeGateChallengeResult
{
    Cancelled = 0,
    Failed = 1,
    Success = 2,
}
