using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Music;

/// <summary>Makes finished music of what the synthesiser played.</summary>
public static class Recording
{
    private const int Crossing = Wave.Rate * 30 / 1000;

    /// <summary>Cuts the middle one of three passes, so that it loops, or keeps music that plays once whole.</summary>
    public static void Finish(string recording, double seconds, double loudness, string result)
    {
        var played = WaveFile.Read(recording);
        var mix = new Mix(played, loops: seconds > 0);
        if (seconds > 0)
            mix = new Mix([.. played.Select(channel => Cut(channel, (int)(seconds * Wave.Rate)))], loops: true);
        mix.Trim();
        mix.Scale(Math.Pow(10, (loudness - Loudness.Average(mix.Channels)) / 20));
        var peak = Loudness.Peak(mix.Channels);
        if (peak > -1)
            mix.Scale(Math.Pow(10, (-1 - peak) / 20));
        WaveFile.Write(result, mix.Channels);
    }

    private static float[] Cut(float[] played, int length)
    {
        var pass = played[length..(2 * length)];
        // The last moments turn into those before the pass began: what follows them is its first sample.
        for (var i = 0; i < Crossing; i++)
        {
            var share = (i + 1f) / Crossing;
            var place = length - Crossing + i;
            pass[place] = pass[place] * (1 - share) + played[place] * share;
        }
        return pass;
    }
}
