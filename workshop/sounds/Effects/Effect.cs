using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>A sound to generate: the file's name, the loudness of its loudest moment (LUFS), and its recipe.</summary>
/// <param name="InSpace">Whether the sound is positional, and therefore mono.</param>
public sealed record Effect(string Name, double Loudness, Func<Mix> Make, bool InSpace = false)
{
    public static IEnumerable<Effect> All =>
        [
            .. Buttons.All,
            .. Chuffs.All,
            .. Whistles.All,
            .. Engines.All,
            .. Boosts.All,
            .. Race.All,
            .. Menus.All,
            .. Cogs.All,
            .. Cards.All,
            .. Ambiences.All,
            .. FlyBys.All,
            .. Beside("FunnelTunnel", FunnelTunnel.All),
            .. Beside("DaringDocks", DaringDocks.All),
            .. Beside("ChillyCastle", ChillyCastle.All),
            .. Beside("RoaringFalls", RoaringFalls.All),
        ];

    /// <summary>The start and end of a loop, which get files of their own; null if the sound does not loop.</summary>
    public LoopEnds? Ends { get; init; }

    /// <summary>Returns an effect for each pitch: different voices, or a scale that the wheels play.</summary>
    public static IEnumerable<Effect> Each(string name, double loudness, double[] pitches, Func<double, Mix> make) =>
        pitches.Select((hertz, i) => new Effect($"{name}_{i + 1}", loudness, () => make(hertz)));

    public IEnumerable<(string Name, float[][] Channels)> Render()
    {
        var sound = Render(Name, Make);
        if (Ends is null)
        {
            Level.Loudest(sound, Loudness);
            return [(Name, sound.Channels)];
        }
        // The loop, its start and its end must match, so all three get the gain that is right for the loop.
        var opening = Render(Name + "_START", Ends.Opening);
        var closing = Render(Name + "_END", Ends.Closing);
        var gain = Level.Loudest(sound, Loudness);
        opening.Scale(gain);
        closing.Scale(gain);
        return LoopEnds.Split(Name, sound, opening, closing);
    }

    // Sounds beside a track are positional, and their names begin with the track's.
    private static IEnumerable<Effect> Beside(string track, IEnumerable<Effect> effects) =>
        effects.Select(effect => effect with { Name = $"{track}_{effect.Name}", InSpace = true });

    private Mix Render(string name, Func<Mix> make)
    {
        Wave.Restart(name.Aggregate(17, (seed, letter) => unchecked(seed * 31 + letter)));
        var mix = make();
        if (InSpace)
            mix.Join();
        return mix;
    }
}
