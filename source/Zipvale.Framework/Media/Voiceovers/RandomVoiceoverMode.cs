namespace Zipvale.Framework;

/// <summary>How a random voice-over picks its lines.</summary>
public enum RandomVoiceoverMode
{
    Default = 0,

    /// <summary>Each line once, and then none; the only line of a set is repeated.</summary>
    Exhaustive = 0,

    /// <summary>Each line once, then in every further round all except the last line of the round before.</summary>
    PreviousExcluded = 1,

    /// <summary>Any line, whatever came before.</summary>
    PreviousIncluded = 2,
}
