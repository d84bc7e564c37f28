using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>
/// The hill that the track winds up: the shell of a giant snail. Each round runs on a ledge, and from its inner side a
/// wall rises to the next one.
/// </summary>
internal sealed class SnailShell(Spiral spiral)
{
    /// <summary>The distance from the middle of the track to the edge of its ledge.</summary>
    private const float Ledge = 38;

    /// <summary>How far the ledge lies below the middle of the bed.</summary>
    private const float Sunk = 5;

    private const float Top = 185;
    private const float TopRadius = 122;

    private static readonly Color s_cream = Color.FromHex("FFE9C4");
    private static readonly Color s_violet = Color.FromHex("B77BF4");
    private static readonly Color s_pink = Color.FromHex("FF8DB4");
    private static readonly Color s_candy = Color.FromHex("FFC4D8");
    private static readonly Color s_floor = Color.FromHex("FFA9C6");

    public IEnumerable<Mesh> Build()
    {
        var sheet = new SpiralSheet(spiral, new Surface(190, 0, 34));
        yield return sheet.Build("Shell foot", 0, 360, Foot);
        yield return sheet.Build("Shell ledge", 0, spiral.Turns, Inside);
        yield return sheet.Build("Shell top", spiral.Turns - 360, spiral.Turns, Lid);
    }

    /// <summary>The wall from the grass up to the ledge of the lowest round.</summary>
    private SheetPoint[] Foot(float turn)
    {
        var (radius, height) = spiral.At(turn);
        // The wall spreads out like a hill, but is hollowed out where the street passes.
        var lean = Interpolation.Lerp(1, -1, Interpolation.InverseLerp(240, 320, turn));
        return [.. Wall(turn, radius + Ledge, -8, height - Sunk, lean)];
    }

    /// <summary>The ledge, and the wall that rises behind it.</summary>
    private SheetPoint[] Inside(float turn)
    {
        var (radius, height) = spiral.At(turn);
        var (foot, top) = WallAt(turn);
        // Hollow below the next round, so that there is room beside the trains.
        var lean = Interpolation.Lerp(
            -1,
            0.3f,
            Interpolation.InverseLerp(spiral.Turns - 360, spiral.Turns - 300, turn)
        );
        return
        [
            new(radius + Ledge, height - Sunk, turn % 12 < 6 ? s_floor : s_candy),
            .. Wall(turn, foot, height - Sunk, MathF.Max(top, height - Sunk), lean),
        ];
    }

    /// <summary>A wall with a pink lip. `lean` spreads its foot outwards or, below 0, hollows it out.</summary>
    private static IEnumerable<SheetPoint> Wall(float turn, float edge, float bottom, float top, float lean)
    {
        const int Parts = 6;
        var rise = top - bottom;
        var lip = MathF.Min(9, rise * 0.2f);
        var paint = turn % 36 < 24 ? s_cream : s_violet;
        for (var i = 0; i < Parts; i++)
        {
            var share = (float)i / Parts;
            var away = lean > 0 ? lean * 0.22f * rise * MathF.Pow(1 - share, 1.6f) : lean * 28 * (1 - share * share);
            yield return new SheetPoint(edge + away * MathF.Min(rise / 40, 1), bottom + (rise - lip) * share, paint);
        }

        yield return new SheetPoint(edge + lip / 4, top - lip, s_pink);
        yield return new SheetPoint(edge + lip / 3, top - lip / 3, s_pink);
        yield return new SheetPoint(edge, top, s_pink);
    }

    private SheetPoint[] Lid(float turn) =>
        [new(WallAt(turn).Foot, Top, s_floor), new(60, Top + 2, s_floor), new(0, Top + 4, s_floor)];

    /// <summary>Foot and top of the wall behind a ledge, which rises to the next round or to the shell's top.</summary>
    private (float Foot, float Top) WallAt(float turn)
    {
        var last = spiral.Turns - 360;
        if (turn <= last)
        {
            var (radius, height) = spiral.At(turn + 360);
            return (radius + Ledge, height - Sunk);
        }

        // The last round has no ledge above it. Below the bridge by which the track leaves, the wall narrows to the
        // radius of the shell's top.
        var end = spiral.At(spiral.Turns).Radius + Ledge;
        var back = Interpolation.InverseLerp(last, last + 60, turn);
        return (Interpolation.Lerp(end, TopRadius, back * back * (3 - 2 * back)), Top);
    }
}
