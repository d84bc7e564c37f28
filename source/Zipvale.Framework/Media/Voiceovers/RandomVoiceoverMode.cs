namespace Zipvale.Framework;

/// <summary>How a random voice-over picks its lines.</summary>
public enum RandomVoiceoverMode
{
    Default = 0,

    /// <summary>Each line once, and then none.</summary>
    Exhaustive = 0,

    /// <summary>Each line once, then all again; never the same twice in a row.</summary>
    PreviousExcluded = 1,

    /// <summary>Any line, whatever came before.</summary>
    PreviousIncluded = 2,
}
