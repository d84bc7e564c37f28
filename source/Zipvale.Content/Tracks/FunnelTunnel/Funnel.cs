using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>The giant funnel that the track winds down in, its wall running from each round to the next.</summary>
internal sealed class Funnel(Spiral spiral)
{
    private const float Ledge = 40;
    private const float Sunk = 5;
    private const float Thickness = 5;

    /// <summary>The profile of the wall, as shares of the way out and up from the ledge to the upper edge.</summary>
    private static readonly (float Out, float Up)[] s_bowl =
    [
        (1, 1),
        (0.86f, 0.74f),
        (0.7f, 0.49f),
        (0.52f, 0.27f),
        (0.3f, 0.1f),
    ];

    private static readonly Color s_gold = Color.FromHex("FFD23F");
    private static readonly Color s_sun = Color.FromHex("FFDA5C");
    private static readonly Color s_amber = Color.FromHex("FFB52E");
    private static readonly Color s_below = Color.FromHex("F2A33A");
    private static readonly Color s_red = Color.FromHex("F04E4E");

    public IEnumerable<Mesh> Build()
    {
        var sheet = new SpiralSheet(spiral, new Surface(120, 0, 24));
        yield return sheet.Build("Funnel", 0, spiral.Turns, turn => Inside(turn, 0));
        yield return sheet.Build("Funnel from below", 0, spiral.Turns, turn => Inside(turn, Thickness), isBelow: true);
        yield return sheet.Build("Funnel rim", 0, 360, Rim);
    }

    /// <summary>Returns the radius and height of the rim, which runs along the first round.</summary>
    public (float Radius, float Height) RimAt(float turn)
    {
        var (radius, height) = spiral.At(turn);
        // The rim begins where the trains land, and ends at the ledge that they landed on.
        var (first, firstHeight) = spiral.At(0);
        var (last, lastHeight) = spiral.At(360);
        var full = Interpolation.InverseLerp(0, 50, turn);
        full *= full * (3 - 2 * full);
        return (radius + Ledge + full * (first - last - 2 * Ledge), height - Sunk + full * (firstHeight - lastHeight));
    }

    /// <summary>
    /// Returns the profile of the wall, from the round above or the rim down to the ledge, and of the ledge.
    /// </summary>
    private SheetPoint[] Inside(float turn, float below)
    {
        var (radius, height) = spiral.At(turn);
        var floor = height - Sunk - below;
        var (wall, lip) =
            below > 0 ? (s_below, s_below)
            : turn % 30 < 15 ? (s_gold, s_amber)
            : (s_sun, s_amber);
        return
        [
            .. s_bowl.Select(point => OnWall(turn, point.Out, point.Up, below, wall)),
            new(radius + Ledge, floor, lip),
            new(radius - Ledge, floor, lip),
            new(radius - Ledge - 5, floor - 9, lip),
        ];
    }

    /// <summary>
    /// Returns a point of the wall, by its shares out and up from the ledge. Upper points lie further ahead, so that
    /// the stripes lean forwards and make the descent look fast.
    /// </summary>
    private SheetPoint OnWall(float turn, float outwards, float upwards, float below, Color color)
    {
        var ahead = outwards * MathF.Min(14, MathF.Min(turn, spiral.Turns - turn));
        var (radius, height) = spiral.At(turn + ahead);
        var (from, top) = turn + ahead <= 360 ? RimAt(turn + ahead) : Above(turn + ahead);
        return new SheetPoint(
            Interpolation.Lerp(radius + Ledge, from, outwards),
            Interpolation.Lerp(height - Sunk, top, upwards) - below,
            color,
            ahead
        );
    }

    private (float Radius, float Height) Above(float turn)
    {
        var (radius, height) = spiral.At(turn - 360);
        return (radius - Ledge, height - Sunk);
    }

    /// <summary>Returns the profile of the rim, a fat red lip.</summary>
    private SheetPoint[] Rim(float turn)
    {
        const int Points = 10;
        var (radius, height) = RimAt(turn);
        var thick = 7 * MathF.Min(turn / 30, 1);
        return
        [
            .. Enumerable
                .Range(0, Points + 1)
                .Select(i => MathF.Tau * i / Points)
                .Select(angle => new SheetPoint(
                    radius + thick * MathF.Cos(angle),
                    height + thick * MathF.Sin(angle),
                    s_red
                )),
        ];
    }
}
