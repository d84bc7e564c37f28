using Zipvale.Workshop.Sounds.Synthesis;

namespace Zipvale.Workshop.Sounds.Effects;

/// <summary>
/// What the camera meets on its flight over a track: three shots of 5, 4 and 3.5 s, with half a second of white between
/// them. The narrator speaks on top, so nothing is loud.
/// </summary>
public static class FlyBys
{
    private const double First = 0.2;
    private const double Second = 5.4;
    private const double Third = 9.9;
    private const double Length = 14.5;

    public static IEnumerable<Effect> All =>
        [
            new("ZVL2_IG_FT_FlyBy", -22, Funnel),
            new("ZVL2_IG_DD_FlyBy", -22, Docks),
            new("ZVL2_IG_FF_FlyBy", -22, Castle),
            new("ZVL2_IG_RF_FlyBy", -22, Falls),
        ];

    /// <summary>Over the funnel, past the snail, down into the village.</summary>
    private static Mix Funnel() =>
        Flight()
            .Marbles(0.8, 4.2, 0.35)
            .Plop(4.4, 0.6)
            .SnailHiccup(Second + 2, 0.7)
            .Add(Creature.Sheep(300), Second + 0.6, 0.3, 0.6)
            .Cuckoo(Third + 1.2, 0.45)
            .InRoom(0.4);

    private static Mix Docks() =>
        Flight()
            .Tugboat(2.2, 0.5)
            .Gulls(0.6, 2, 1.4, 0.3)
            .Splash(Second + 2.2, 1.4, 0.45)
            .Seals(Third + 1, 0.4)
            .InRoom(0.4);

    private static Mix Castle()
    {
        var mix = Flight().DragonYawn(2, 0.45).Owl(Second + 0.4, 0.35);
        mix.Run(hertz => Struck.Glass(hertz, 1.2), Second + 2.2, 0.1, 0.25, "G5", "B5", "D6", "G6");
        for (var step = 0; step < 14; step++)
            mix.Jingle(Third + step * 0.22, step % 2 == 0 ? 0.4 : 0.2);
        return mix.InRoom(0.5, 1.2);
    }

    private static Mix Falls() =>
        Flight()
            .Add(
                Wave.Noise(4.6)
                    .BandPass(Curve.Line((0, 500), (3, 1500), (4.6, 700)), 0.6)
                    .Times(Curve.Hold(2, 4.6, 1.4)),
                0.4,
                0.5
            )
            .Snore(Second + 0.5, 0.5)
            .Otters(Third + 0.9, 0.4)
            .InRoom(0.5, 1.2);

    /// <summary>The rush of air at each cut.</summary>
    private static Mix Flight() =>
        new Mix(Length)
            .Add(Air.Whoosh(2.4, 900, 0.25, 0.8), First, 0.45, Curve.Line((0, -0.8), (2, 0.8)))
            .Add(Air.Whoosh(1.8, 1200, 0.3, 0.8), Second, 0.45, Curve.Line((0, 0.8), (1.6, -0.8)))
            .Add(Air.Whoosh(1.6, 1500, 0.3, 0.8), Third, 0.45, Curve.Line((0, -0.8), (1.4, 0.8)));
}
