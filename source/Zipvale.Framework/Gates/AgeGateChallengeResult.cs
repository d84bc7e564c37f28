namespace Zipvale.Framework;

/// <summary>The final result of a gate.</summary>
public enum AgeGateChallengeResult
{
    Cancelled = 0,
    Failed = 1,
    Success = 2,
}
