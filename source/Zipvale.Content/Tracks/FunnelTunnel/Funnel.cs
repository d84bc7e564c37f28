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

    private static readonly Color s_gold = Color.FromHex("FFD23F");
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

    /// <summary>Where the rim runs in the first round.</summary>
    public (float Radius, float Height) RimAt(float turn)
    {
        var (radius, height) = spiral.At(turn);
        // It begins where the trains land and ends at the ledge that they landed on.
        var (first, firstHeight) = spiral.At(0);
        var (last, lastHeight) = spiral.At(360);
        var full = Interpolation.InverseLerp(0, 50, turn);
        full *= full * (3 - 2 * full);
        return (radius + Ledge + full * (first - last - 2 * Ledge), height - Sunk + full * (firstHeight - lastHeight));
    }

    /// <summary>The bowl from the round above, or from the rim, down to the ledge, and the ledge itself.</summary>
    private SheetPoint[] Inside(float turn, float below)
    {
        var (radius, height) = spiral.At(turn);
        var (edge, floor) = (radius + Ledge, height - Sunk - below);
        var (from, top) = turn <= 360 ? RimAt(turn) : Above(turn);
        top -= below;
        var paint = below > 0 ? s_below : s_gold;
        var lip = below > 0 ? s_below : s_amber;
        return
        [
            new(from, top, paint),
            new(Interpolation.Lerp(edge, from, 0.72f), Interpolation.Lerp(floor, top, 0.52f), paint),
            new(Interpolation.Lerp(edge, from, 0.36f), Interpolation.Lerp(floor, top, 0.16f), paint),
            new(edge, floor, lip),
            new(radius - Ledge, floor, lip),
            new(radius - Ledge - 5, floor - 9, lip),
        ];
    }

    private (float Radius, float Height) Above(float turn)
    {
        var (radius, height) = spiral.At(turn - 360);
        return (radius - Ledge, height - Sunk);
    }

    /// <summary>A fat red lip.</summary>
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
