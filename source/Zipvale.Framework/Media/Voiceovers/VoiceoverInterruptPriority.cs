namespace Zipvale.Framework;

/// <summary>Which voice-over may interrupt which: the higher one the lower.</summary>
public enum VoiceoverInterruptPriority
{
    VeryLow = -2000,
    Low = -1000,
    Default = 0,
    Medium = 0,
    High = 1000,
    VeryHigh = 2000,
}
