namespace Zipvale.Framework;

/// <summary>A voice-over can interrupt those with a lower priority.</summary>
public enum VoiceoverInterruptPriority
{
    VeryLow = -2000,
    Low = -1000,
    Default = 0,
    Medium = 0,
    High = 1000,
    VeryHigh = 2000,
}
