/*
 * Lays the bed, rails, sleepers and kerbs along the stretches of a track plan. `Build` first makes
 * the cross-sections and props that the whole lap shares, then walks the rows: its local `Lay`
 * extrudes sections into one mesh per stretch and places the props. What a prop's placing returns
 * passes to the next row through `carried`, so rows are built in order. Nothing happens until a
 * caller enumerates the result, and a second enumeration builds everything again.
 */
using System.Numerics;
using Zipvale.Content.Tracks;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Landscape;

/// <summary>
/// What the trains run on: the bed with its kerbs, and on it two lanes of rails and sleepers, in two colours so that a
/// child sees at once which lane is whose.
/// </summary>
internal sealed class Railway(TrackLayer track)
{
    /// <summary>Height of the rails' top above the course.</summary>
    public const float RailTop = 3.4f;

    /// <summary>Half the width of the bed.</summary>
    public const float BedHalf = 37;

    /// <summary>
    /// Measured from the middle of a lane to one rail, so the two rails stand 12.6 apart.
    /// </summary>
    private const float Gauge = 6.3f;
    private const float SleeperSpacing = 8.5f;
    private const float KerbLength = 14;

    private static readonly Color s_ballast = Color.FromHex("DCBF92");
    private static readonly Color s_ballastEdge = Color.FromHex("C9A77C");
    private static readonly Color s_earth = Color.FromHex("A98A5E");
    private static readonly Color s_steel = Color.FromHex("C9D2DC");
    private static readonly Color s_steelSide = Color.FromHex("8E98A8");

    /// <summary>
    /// Shared by `bank` and `bridge`, which add one lower point at either end; the points must
    /// therefore keep running from left to right.
    /// </summary>
    private static readonly ProfilePoint[] s_bedTop =
    [
        new(-BedHalf, -1, s_ballastEdge),
        new(-30, 0, s_ballastEdge),
        new(-TrackPlan.LaneOffset, 0.4f, s_ballast),
        new(0, 0, s_ballastEdge),
        new(TrackPlan.LaneOffset, 0.4f, s_ballast),
        new(30, 0, s_ballastEdge),
        new(BedHalf, -1, s_ballastEdge),
    ];

    /// <summary>How the bed looks where it runs above the ground.</summary>
    public Color BridgeColor { get; init; } = Color.FromHex("FFE3B8");

    /// <summary>Builds one stretch after the other; between them a scene that loads may go on in the next frame.</summary>
    public IEnumerable<Stretch> Build()
    {
        var rails = Profile.Of(Surface.Metal, Rail(-Gauge), Rail(Gauge));
        var bank = Profile.Of(
            Surface.Chalk,
            [new(-BedHalf - 18, -26, s_earth), .. s_bedTop, new(BedHalf + 18, -26, s_earth)]
        );
        var bridge = Profile.Of(
            Surface.Chalk,
            [new(-BedHalf + 1, -9, BridgeColor), .. s_bedTop, new(BedHalf - 1, -9, BridgeColor)]
        );
        // Where the lanes leapfrog, each runs on a bed of its own.
        var plank = Profile.Of(Surface.Chalk, Plank());
        // Half of 14 less 0.3 makes a block 13.4 long, which leaves a gap of 0.6 at the nominal
        // spacing.
        var kerb = Block("Kerb", new Vector3(3, 2.2f, KerbLength / 2 - 0.3f), 1.1f);
        var leftKerbs = Kerbs(kerb, -1, Color.FromHex("E8303A"));
        var rightKerbs = Kerbs(kerb, 1, Color.FromHex("FFC93C"));
        var leftSleepers = Sleepers(Lane.Left, Color.FromHex("C98552"));
        var rightSleepers = Sleepers(Lane.Right, Color.FromHex("8C6BC9"));
        // Lives outside the loop so that the rhythm of sleepers and kerbs continues across the
        // border between two stretches.
        var carried = new Dictionary<TrackProp, float>();
        for (var row = 0; row < track.Plan.Stretches.Count; row++)
        {
            var stretch = track.Plan.Stretches[row];
            var surface = new MeshBuilder();
            if (stretch.Leapfrog.To > 0)
            {
                // No kerbs are laid here, so their carried values wait unchanged for the next row
                // with a common bed.
                Lay(track.PathsOf(Lane.Left), plank);
                Lay(track.PathsOf(Lane.Right), plank);
            }
            else
            {
                Lay(track.Beds, stretch.IsRaised ? bridge : bank, leftKerbs, rightKerbs);
            }

            Lay(track.PathsOf(Lane.Left), rails, leftSleepers);
            Lay(track.PathsOf(Lane.Right), rails, rightSleepers);
            Ground.Show(surface.ToMesh(stretch.Name), track.Parent, castsShadow: stretch.IsRaised);
            yield return stretch;

            // Uses the current `row` and `surface`, and expects `paths` to hold one path per
            // stretch, in the plan's order. Only the parts that `StretchesWithTrack` returns get a
            // surface and props.
            void Lay(TrackPath[] paths, Mesh profile, params ReadOnlySpan<TrackProp> props)
            {
                var parts = track.StretchesWithTrack(paths[row], row);
                foreach (var (from, to) in parts)
                {
                    new MeshExtrusion(paths[row], profile).AddTo(surface, from, to);
                }

                foreach (var prop in props)
                {
                    // A prop that is placed for the first time has no entry yet and starts from 0.
                    carried[prop] = prop.PlaceAlong(paths[row], parts, carried.GetValueOrDefault(prop));
                }
            }
        }
    }

    /// <summary>
    /// Heights count from the lane's path at the rails' top, hence the `-RailTop`. The pairs of
    /// points only 0.1 apart make the colour change sharply from edge to ballast instead of
    /// blending across the bed.
    /// </summary>
    private ProfilePoint[] Plank()
    {
        const float Half = 17;
        var edge = Color.FromHex("FFF8EC");
        return
        [
            new(-Half, -RailTop - 8, BridgeColor),
            new(-Half - 1, -RailTop, edge),
            new(-Half + 3, 0.4f - RailTop, edge),
            new(-Half + 3.1f, 0.4f - RailTop, s_ballast),
            new(Half - 3.1f, 0.4f - RailTop, s_ballast),
            new(Half - 3, 0.4f - RailTop, edge),
            new(Half + 1, -RailTop, edge),
            new(Half, -RailTop - 8, BridgeColor),
        ];
    }

    /// <summary>One rail, below the path that the trains follow.</summary>
    private static ProfilePoint[] Rail(float x) =>
        [
            new(x - 0.9f, 1 - RailTop, s_steelSide),
            new(x - 0.9f, -0.3f, s_steel),
            new(x - 0.55f, 0, s_steel),
            new(x + 0.55f, 0, s_steel),
            new(x + 0.9f, -0.3f, s_steel),
            new(x + 0.9f, 1 - RailTop, s_steelSide),
        ];

    private TrackProp Sleepers(Lane lane, Color color)
    {
        // The block is 3 high around its middle, which sits 2.4 below the path. It thus spans -3.9
        // to -0.9: its underside sinks into the plank's surface at -3, and its top covers the
        // rails' feet at -2.4.
        var sleepers = Prop($"{lane} sleepers", Block("Sleeper", new Vector3(10, 1.5f, 2.7f), 0.7f), 900);
        sleepers._trackOffset = new Vector3(0, 1 - RailTop, 0);
        sleepers._spacingOnTrack = Even(track.PathsOf(lane), SleeperSpacing, 1);
        // Thirteen shades of one colour, scaled by a hash of their index; alpha is set back to 1
        // after the scaling.
        sleepers._tints =
        [
            .. Enumerable.Range(0, 13).Select(i => (Color32)(color * (0.9f + 0.2f * Noise.Hash(i, 0))).WithAlpha(1)),
        ];
        return sleepers;
    }

    private TrackProp Kerbs(Mesh mesh, int side, Color color)
    {
        var kerbs = Prop("Kerbs", mesh, 1600);
        // With a half width of 3, a kerb covers 30 to 36 from the middle, just inside `BedHalf`.
        // Its top, at 0.6 + 2.2 = 2.8, stays below the rails' top.
        kerbs._trackOffset = new Vector3(side * 33, 0.6f, 0);
        // The multiple of 2 matches the two tints: an even number of kerbs lets the colours
        // alternate across the lap's start too.
        kerbs._spacingOnTrack = Even(track.Beds, KerbLength, 2);
        kerbs._fillsSpacing = true;
        kerbs._tints = [color, Color.FromHex("FFF8EC")];
        return kerbs;
    }

    /// <summary>The spacing next to the wanted one that divides the lap, into a multiple of some number.</summary>
    private static float Even(TrackPath[] paths, float spacing, int multiple)
    {
        var length = paths.Sum(static path => path.Length);
        // For a lap of 1000, a spacing of 14 and a multiple of 2, 35.7 pairs round to 36, so 72
        // pieces stand 13.89 apart. The lap must be long enough that the rounded number is not 0.
        return length / (MathF.Round(length / spacing / multiple) * multiple);
    }

    /// <summary>
    /// Puts `ScatteredMeshes` and `TrackProp` on the same scene object; callers then set the
    /// offset, spacing and tints. `distance` becomes its `MaxDistance`.
    /// </summary>
    private TrackProp Prop(string name, Mesh mesh, float distance)
    {
        var scattered = new SceneObject(name, track.Parent).AddComponent<ScatteredMeshes>();
        scattered.Mesh = mesh;
        scattered.SharedMaterial = Material.Lit;
        scattered.CastsShadow = false;
        scattered.CellSize = 200;
        scattered.MaxDistance = distance;
        return scattered.AddComponent<TrackProp>();
    }

    /// <summary>A box with its upper edges taken off, by half its size; its underside is never seen.</summary>
    private static Mesh Block(string name, Vector3 half, float bevel)
    {
        var block = new MeshBuilder();
        var (x, y, z) = (half.X, half.Y, half.Z);
        // `bevel` must stay below the half width and half length, or the top face would turn
        // inside out.
        var (ix, iz) = (x - bevel, z - bevel);
        // All three rings list their corners in the same order, so that index i lies above index i
        // and the normals in `Face` point outwards.
        Vector3[] top = [new(-ix, y, -iz), new(-ix, y, iz), new(ix, y, iz), new(ix, y, -iz)];
        Vector3[] rim = [new(-x, y - bevel, -z), new(-x, y - bevel, z), new(x, y - bevel, z), new(x, y - bevel, -z)];
        Vector3[] foot = [new(-x, -y, -z), new(-x, -y, z), new(x, -y, z), new(x, -y, -z)];
        Face(block, top[0], top[1], top[2], top[3]);
        for (var i = 0; i < 4; i++)
        {
            // Wraps round, so side 3 joins corner 3 to corner 0.
            var next = (i + 1) % 4;
            Face(block, rim[i], rim[next], top[next], top[i]);
            Face(block, foot[i], foot[next], rim[next], rim[i]);
        }

        return block.ToMesh(name);
    }

    /// <summary>
    /// Gives a face four corners of its own with one common normal, which keeps the block's edges
    /// sharp. The normal comes from the order of a, b and c, so reversing them would flip it.
    /// </summary>
    private static void Face(MeshBuilder block, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        block.AddQuad(Corner(a), Corner(b), Corner(c), Corner(d));

        int Corner(Vector3 at) => block.Add(at, normal, default, Color32.White, new Surface(110));
    }
}
