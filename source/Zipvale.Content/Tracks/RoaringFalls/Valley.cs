using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.RoaringFalls;

/// <summary>
/// The lie of the land: a valley with a river and its pools, and behind it a red cliff with a meadow on top. The hollow
/// tree stands in a bay of the cliff. Points are x and z.
/// </summary>
internal static class Valley
{
    public const float WaterLevel = 12;
    public const float TopLevel = 250;

    /// <summary>The z of the cliff's face.</summary>
    public const float CliffLine = 818;
    public const float BayRadius = 250;

    public static readonly Vector2 Tree = new(1046, 960);
    public static readonly Vector2 Bay = Tree + new Vector2(50, 0);

    /// <summary>Where the slide crosses the track through the giant's ears.</summary>
    public static readonly Vector2 Giant = new(TrackPlans.RoaringFalls.At(3345).Position.X, 760);

    /// <summary>
    /// The x of each waterfall, and how far from the cliff it lands. One lands further out, because the track runs
    /// behind it.
    /// </summary>
    public static readonly (float X, float Reach)[] Falls = [(10, 36), (742, 128), (-520, 50), (1640, 50)];

    /// <summary>The river and the pools: lines of points, each with half the width of the water.</summary>
    private static readonly (Vector2 At, float Radius)[][] s_waters =
    [
        // From the giant's chin past the gate, and out under the log jump.
        [
            (new(Giant.X, 590), 150),
            (new(250, 500), 70),
            (new(150, 390), 58),
            (new(125, 220), 54),
            (new(160, 50), 60),
            (new(290, -50), 56),
            (new(470, -70), 64),
            (new(550, -190), 112),
            (new(580, -400), 80),
            (new(480, -760), 90),
        ],
        [(new(742, 650), 92), (new(600, 600), 62), (new(Giant.X, 590), 100)],
        [(new(Giant.X, 560), 120), (new(Giant.X, 350), 118)],
        [(new(10, 770), 85), (new(-70, 690), 85), (new(-260, 730), 60), (new(-520, 750), 100)],
        [(new(1640, 750), 100), (new(1560, 600), 60)],
        // The ponds of the lilies, the beavers and the herons.
        [(new(650, 115), 130), (new(870, 110), 130), (new(930, -40), 80)],
        [(new(-40, -200), 75), (new(40, -250), 60)],
    ];

    /// <summary>The track where it runs on top of the cliff.</summary>
    private static readonly Vector3[] s_highTrack =
    [
        .. Enumerable.Range(0, 52).Select(static i => TrackPlans.RoaringFalls.At(2260 + i * 20).Position),
    ];

    /// <summary>How far a point lies behind the cliff's face; below 0 in the valley.</summary>
    public static float BehindCliff(Vector2 at) => MathF.Min(at.Y - CliffLine, Vector2.Distance(at, Bay) - BayRadius);

    /// <summary>How far a point lies from the nearest shore; below 0 in the water.</summary>
    public static float FromShore(Vector2 at)
    {
        var nearest = float.MaxValue;
        foreach (var water in s_waters)
        {
            for (var i = 1; i < water.Length; i++)
            {
                var (from, to) = (water[i - 1], water[i]);
                var way = to.At - from.At;
                var share = Math.Clamp(Vector2.Dot(at - from.At, way) / way.LengthSquared(), 0, 1);
                nearest = MathF.Min(
                    nearest,
                    Vector2.Distance(at, from.At + way * share) - Interpolation.Lerp(from.Radius, to.Radius, share)
                );
            }
        }

        return nearest;
    }

    /// <summary>Whether plants can grow at a point: not in water, on the cliff's face or on the giant.</summary>
    public static bool IsFertile(Vector2 at) =>
        BehindCliff(at) switch
        {
            < -26 => FromShore(at) > 6 && Vector2.Distance(at, Giant) > 185 && Vector2.Distance(at, Tree) > 165,
            > 45 => FromStream(at) > 14,
            _ => false,
        };

    /// <summary>
    /// Returns the land's height at a point where the usual rolling hills have the height `hills`. The step up to the
    /// meadow is hidden behind the cliff's face.
    /// </summary>
    public static float Sculpt(Vector2 at, float hills)
    {
        var behind = BehindCliff(at);
        var level = Interpolation.Lerp(MathF.Min(hills, 44), hills, Interpolation.InverseLerp(60, 400, -behind));
        var low = Interpolation.Lerp(WaterLevel - 9, MathF.Max(level, WaterLevel + 4), Ease(-22, 16, FromShore(at)));

        // Hills keep away from the shores, whose banks would be too steep for the grid.
        low = MathF.Min(low, WaterLevel + 9 + MathF.Max(FromShore(at), 0) * 0.4f);
        return behind > 18 ? TopAt(at) : low;
    }

    /// <summary>Height of the meadow on top.</summary>
    public static float TopAt(Vector2 at)
    {
        var (nearest, track) = (float.MaxValue, TopLevel);
        foreach (var point in s_highTrack)
        {
            var distance = Vector2.Distance(at, new Vector2(point.X, point.Z));
            (nearest, track) = distance < nearest ? (distance, point.Y) : (nearest, track);
        }

        var hills = Noise.Rolling(at / 480, salt: 5) * 230 * Ease(100, 900, MathF.Min(BehindCliff(at), nearest));
        var top = Interpolation.Lerp(track - 9, TopLevel + hills, Ease(55, 170, nearest));
        return Interpolation.Lerp(TopLevel - 7, top, Ease(-14, 22, FromStream(at)));
    }

    /// <summary>The river and the pools, lighter towards their shores.</summary>
    public static Mesh Water()
    {
        const float Step = 24;
        var (deep, shallow) = (Color.FromHex("12BDF2"), Color.FromHex("8CF5F0"));
        var surface = new MeshBuilder();
        for (var x = -660f; x < 1780; x += Step)
        {
            for (var z = -880f; z < CliffLine + Step; z += Step)
            {
                if (FromShore(new Vector2(x, z) + new Vector2(Step / 2)) < Step)
                {
                    surface.AddQuad(Corner(x, z), Corner(x, z + Step), Corner(x + Step, z + Step), Corner(x + Step, z));
                }
            }
        }

        return surface.ToMesh("River");

        int Corner(float x, float z) =>
            surface.Add(
                new Vector3(x, WaterLevel, z),
                Vector3.UnitY,
                default,
                Color.Lerp(shallow, deep, -FromShore(new Vector2(x, z)) / 45)
            );
    }

    /// <summary>How far a point on top lies from the streams that feed the falls.</summary>
    private static float FromStream(Vector2 at)
    {
        var nearest = float.MaxValue;
        foreach (var (x, _) in Falls)
        {
            var spring = new Vector2(
                x,
                Math.Clamp(at.Y, 0, CliffLine + Waterfalls.StreamLength - Waterfalls.HalfWidth)
            );
            nearest = MathF.Min(nearest, Vector2.Distance(at, spring) - Waterfalls.HalfWidth + 10);
        }

        return nearest;
    }

    private static float Ease(float from, float to, float value)
    {
        var share = Interpolation.InverseLerp(from, to, value);
        return share * share * (3 - 2 * share);
    }
}
