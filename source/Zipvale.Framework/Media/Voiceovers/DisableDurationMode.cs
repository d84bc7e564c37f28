namespace Zipvale.Framework;

/// <summary>What rests after a random voice-over was heard.</summary>
public enum DisableDurationMode
{
    Default = 0,

    /// <summary>The whole set.</summary>
    All = 0,

    /// <summary>Only the line that was drawn.</summary>
    Individual = 1,
}
