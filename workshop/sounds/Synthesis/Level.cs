namespace Zipvale.Workshop.Sounds.Synthesis;

/// <summary>Brings sounds to the loudness that they have in the game, never so high that they distort.</summary>
public static class Level
{
    private const double HighestPeak = -1.5;

    /// <summary>Normalises the loudest moment, and returns the gain that was applied.</summary>
    public static double Loudest(Mix sound, double loudness) => Set(sound, loudness - Loudness.Loudest(sound.Channels));

    /// <summary>Normalises the loudness of the whole, for music.</summary>
    public static double Average(Mix sound, double loudness) => Set(sound, loudness - Loudness.Average(sound.Channels));

    private static double Set(Mix sound, double decibels)
    {
        sound.Trim();
        var gain = Math.Pow(10, Math.Min(decibels, HighestPeak - Loudness.Peak(sound.Channels)) / 20);
        sound.Scale(gain);
        return gain;
    }
}
