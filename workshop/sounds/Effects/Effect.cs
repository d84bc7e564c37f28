using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>A sound to be made: the file's name, how loud its loudest moment is (LUFS), and its recipe.</summary>
/// <param name="InSpace">Played from a place on the track, so in one channel.</param>
public sealed record Effect(string Name, double Loudness, Func<Mix> Make, bool InSpace = false)
{
    private const double HighestPeak = -1.5;

    public static IEnumerable<Effect> All => [.. Buttons.All, .. Chuffs.All, .. Whistles.All];

    public float[][] Render()
    {
        Wave.Restart(Name.Aggregate(17, (seed, letter) => unchecked(seed * 31 + letter)));
        var mix = Make();
        if (InSpace)
            mix.Join();
        mix.Trim();
        var gain = Math.Min(
            Loudness - Synthesis.Loudness.Loudest(mix.Channels),
            HighestPeak - Synthesis.Loudness.Peak(mix.Channels)
        );
        mix.Scale(Math.Pow(10, gain / 20));
        return mix.Channels;
    }
}
