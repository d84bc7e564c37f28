using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>Colours and shape of the ground.</summary>
public sealed record Soil
{
    public Color Low { get; init; } = Color.FromHex("4FAE45");
    public Color High { get; init; } = Color.FromHex("93D25A");
    public Color Hollow { get; init; } = Color.FromHex("5FA548");

    /// <summary>How high the hills rise far from the track.</summary>
    public float HillHeight { get; init; } = 150;

    /// <summary>Distance from one hill to the next.</summary>
    public float HillWidth { get; init; } = 520;
}

/// <summary>A steep hill with room to stand on its top.</summary>
public sealed record Knoll(Vector2 Middle, float TopRadius, float Height);

/// <summary>A hill over the track between two places; the ground is open where the track goes in and out.</summary>
public sealed record TunnelHill(float From, float To, float Height);

/// <summary>
/// Ground that follows the track and rolls away into hills. Its mesh is fine where the trains run and coarse in the
/// distance.
/// </summary>
public sealed class Terrain(TrackMap track, Soil soil)
{
    /// <summary>Half the width of the openings of a tunnel.</summary>
    private const float Opening = 58;

    /// <summary>Half the width of the flat strip that carries the bed.</summary>
    private const float Shelf = 46;

    /// <summary>The distance from the track at which the hills reach their full height.</summary>
    private const float Freedom = 420;

    private const float Shallows = 6;
    private const float FineStep = 17;
    private const float FineMargin = 260;
    private const float Horizon = 3600;

    public IReadOnlyList<Pond> Ponds { get; init; } = [];

    public IReadOnlyList<Knoll> Knolls { get; init; } = [];

    public TunnelHill? Tunnel { get; init; }

    /// <summary>Applied last to the height at a point. Called on worker threads.</summary>
    public Func<Vector2, float, float>? Sculpt { get; init; }

    /// <summary>
    /// If set, the land is a sea with islands in the distance, and its bottom lies just below the surface.
    /// </summary>
    public float? SeaLevel { get; init; }

    /// <summary>Height of the ground: just below the rails, far below raised track, above them in a tunnel.</summary>
    public float HeightAt(Vector2 at)
    {
        var (distance, height, place) = track.Near(at);
        if (SeaLevel is { } sea)
        {
            var offshore = Interpolation.InverseLerp(800, 1500, distance);
            var island = (Noise.Soft(at / soil.HillWidth) - 1 + 0.55f * offshore) * soil.HillHeight * 3;
            return sea + MathF.Max(island, -Shallows);
        }

        var free = Interpolation.InverseLerp(Shelf, Freedom, distance);
        var hills = (Noise.Rolling(at / soil.HillWidth) - 0.42f) * soil.HillHeight * 2;
        // Far from the track, a ring of higher hills hides the horizon.
        var ring = Interpolation.InverseLerp(700, 2400, distance) * soil.HillHeight * 1.5f;
        var waves = (Noise.Soft(at / 90, 7) - 0.5f) * 16 * MathF.Min(free * 6, 1);
        var ground = height - 7 + waves + (hills + ring - height * 0.35f) * free * free * (3 - 2 * free);
        if (Tunnel is { } tunnel && place > tunnel.From && place < tunnel.To)
        {
            var away = Interpolation.InverseLerp(30, 230, distance);
            ground += tunnel.Height * (1 - away * away * (3 - 2 * away));
        }

        foreach (var knoll in Knolls)
        {
            var down = Interpolation.InverseLerp(1, 2.6f, Vector2.Distance(at, knoll.Middle) / knoll.TopRadius);
            ground = Interpolation.Lerp(knoll.Height + waves / 3, ground, down * down * (3 - 2 * down));
        }

        foreach (var pond in Ponds)
        {
            var dry = Interpolation.InverseLerp(0.7f, 1.3f, Vector2.Distance(at, pond.Middle) / pond.Radius);
            ground = Interpolation.Lerp(pond.Level - 14, ground, dry * dry * (3 - 2 * dry));
        }

        return Sculpt is null ? ground : Sculpt(at, ground);
    }

    /// <summary>The distance to the track; above a tunnel at least 70, because plants have room there.</summary>
    public float RoomAt(Vector2 at)
    {
        var (distance, _, place) = track.Near(at);
        return Tunnel is { } tunnel && place > tunnel.From + 40 && place < tunnel.To - 40
            ? MathF.Max(distance, 70)
            : distance;
    }

    /// <summary>The direction that the ground faces.</summary>
    public Vector3 NormalAt(Vector2 at, float step = 8)
    {
        var slopeX = HeightAt(at + new Vector2(step, 0)) - HeightAt(at - new Vector2(step, 0));
        var slopeZ = HeightAt(at + new Vector2(0, step)) - HeightAt(at - new Vector2(0, step));
        return Vector3.Normalize(new Vector3(-slopeX, 2 * step, -slopeZ));
    }

    /// <summary>
    /// Builds the ground in pieces, so that pieces out of sight are not drawn. Can run on a worker thread.
    /// </summary>
    public Mesh[] Build(int pieces = 5)
    {
        var xs = Lines(track.Min.X, track.Max.X);
        var zs = Lines(track.Min.Y, track.Max.Y);
        var heights = new float[xs.Length, zs.Length];
        Parallel.For(
            0,
            xs.Length,
            i =>
            {
                for (var k = 0; k < zs.Length; k++)
                {
                    heights[i, k] = HeightAt(new Vector2(xs[i], zs[k]));
                }
            }
        );

        var meshes = new Mesh[pieces * pieces];
        Parallel.For(
            0,
            meshes.Length,
            i =>
                meshes[i] = Piece(
                    xs,
                    zs,
                    heights,
                    Share(i / pieces, pieces, xs.Length),
                    Share(i % pieces, pieces, zs.Length)
                )
        );
        return meshes;
    }

    private Mesh Piece(float[] xs, float[] zs, float[,] heights, (int From, int To) x, (int From, int To) z)
    {
        var surface = new MeshBuilder();
        var width = z.To - z.From + 1;
        for (var i = x.From; i <= x.To; i++)
        {
            for (var k = z.From; k <= z.To; k++)
            {
                var position = new Vector3(xs[i], heights[i, k], zs[k]);
                surface.Add(position, NormalFrom(xs, zs, heights, i, k), default, ColorAt(position), Surface.Chalk);
                if (i > x.From && k > z.From && !IsOpening(xs, zs, heights, i, k) && !IsSunk(heights, i, k))
                {
                    var corner = (i - x.From) * width + k - z.From;
                    surface.AddQuad(corner - width - 1, corner - width, corner, corner - 1);
                }
            }
        }

        return surface.ToMesh("Ground");
    }

    private bool IsSunk(float[,] heights, int i, int k) =>
        MathF.Max(MathF.Max(heights[i, k], heights[i - 1, k]), MathF.Max(heights[i, k - 1], heights[i - 1, k - 1]))
        < SeaLevel;

    /// <summary>Whether a face is part of the cliff at a tunnel's end, which is left open for the track.</summary>
    private bool IsOpening(float[] xs, float[] zs, float[,] heights, int i, int k)
    {
        if (Tunnel is not { } tunnel)
        {
            return false;
        }

        var (a, b, c, d) = (heights[i, k], heights[i - 1, k], heights[i, k - 1], heights[i - 1, k - 1]);
        var cliff = MathF.Max(MathF.Max(a, b), MathF.Max(c, d)) - MathF.Min(MathF.Min(a, b), MathF.Min(c, d));
        return cliff > tunnel.Height / 2
            && track.Near(new Vector2((xs[i] + xs[i - 1]) / 2, (zs[k] + zs[k - 1]) / 2)).Distance < Opening;
    }

    private Color ColorAt(Vector3 position)
    {
        var at = new Vector2(position.X, position.Z);
        var patches = Noise.Rolling(at / 140, 3, 21);
        var grass = Color.Lerp(soil.Low, soil.High, (patches - 0.25f) * 1.9f);
        var hollow = Interpolation.InverseLerp(0.42f, 0.2f, Noise.Rolling(at / soil.HillWidth));
        return Color.Lerp(grass, soil.Hollow, hollow * 0.7f);
    }

    private static Vector3 NormalFrom(float[] xs, float[] zs, float[,] heights, int i, int k)
    {
        var (left, right) = (Math.Max(i - 1, 0), Math.Min(i + 1, xs.Length - 1));
        var (near, far) = (Math.Max(k - 1, 0), Math.Min(k + 1, zs.Length - 1));
        var slopeX = (heights[right, k] - heights[left, k]) / (xs[right] - xs[left]);
        var slopeZ = (heights[i, far] - heights[i, near]) / (zs[far] - zs[near]);
        return Vector3.Normalize(new Vector3(-slopeX, 1, -slopeZ));
    }

    /// <summary>Grid lines: evenly spaced around the track, then ever wider apart up to the horizon.</summary>
    private static float[] Lines(float min, float max)
    {
        var lines = new List<float>();
        for (var at = min - FineMargin; at < max + FineMargin; at += FineStep)
        {
            lines.Add(at);
        }

        for (var step = FineStep; lines[^1] < max + Horizon; step *= 1.22f)
        {
            lines.Add(lines[^1] + step);
        }

        for (var step = FineStep; lines[0] > min - Horizon; step *= 1.22f)
        {
            lines.Insert(0, lines[0] - step);
        }

        return [.. lines];
    }

    private static (int From, int To) Share(int piece, int pieces, int lines) =>
        (piece * (lines - 1) / pieces, (piece + 1) * (lines - 1) / pieces);
}
