namespace Zipvale.Framework;

/// <summary>What is disabled for a while after a random voice-over has played.</summary>
public enum DisableDurationMode
{
    Default = 0,

    /// <summary>The whole set.</summary>
    All = 0,

    /// <summary>Only the line that was picked.</summary>
    Individual = 1,
}
