namespace Zipvale.Framework;

/// <summary>The outcome of one attempt.</summary>
public enum AgeGateChallengeResponse
{
    None = 0,
    Fail = 1,
    Success = 2,
    Retry = 3,
}
