/*
 * Lays the visible track: beds with rails, separate planks where the lanes leapfrog, sleepers and
 * kerbs. Build goes through the plan's stretches row by row, and Lay extrudes a profile along a
 * path wherever it has track. AddProps then registers sleepers and kerbs on the same path meshes,
 * which MeshOf creates on first need. Baking comes last, once these meshes have their extrusions
 * and props. Build is lazy, so a caller must enumerate it to the end to get props and baking.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// What the trains run on: the bed with its kerbs, and on it two lanes of rails and sleepers, in two colours so that a
/// child sees at once which lane is whose.
/// </summary>
internal sealed class Railway(TrackLayer track)
{
    /// <summary>Height of the rails' top above the middle of the bed.</summary>
    public const float RailTop = 3.4f;

    /// <summary>Half the width of the bed.</summary>
    public const float BedHalf = 37;

    private const float Gauge = 6.3f;
    private const float SleeperSpacing = 8.5f;
    private const float KerbLength = 14;

    private static readonly Color s_ballast = Color.FromHex("DCBF92");
    private static readonly Color s_ballastEdge = Color.FromHex("C9A77C");
    private static readonly Color s_earth = Color.FromHex("A98A5E");
    private static readonly Color s_steel = Color.FromHex("C9D2DC");
    private static readonly Color s_steelSide = Color.FromHex("8E98A8");

    /// <summary>
    /// The bed's upper side from left to right, with heights relative to the middle of the bed. Bed
    /// adds one outer point at each end, so the order matters.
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

    /// <summary>The colour of the bed's sides where it runs above the ground.</summary>
    public Color BridgeColor { get; init; } = Color.FromHex("FFE3B8");

    /// <summary>Builds path after path, and yields in between so that a scene can load over several frames.</summary>
    public IEnumerable<DynamicTrackMesh> Build()
    {
        // The lane's number serves as a factor for its sideways offset, here and for the kerbs.
        // Each lane gets rails at 6.3 to either side of its middle.
        Lane[] lanes = [Lane.Left, Lane.Right];
        ProfilePoint[][] rails =
        [
            .. lanes.SelectMany(static lane =>
                new[] { -Gauge, Gauge }.Select(x => Rail((int)lane * TrackPlan.LaneOffset + x, RailTop))
            ),
        ];
        // A bank slopes out to 55 from the middle at a depth of 26, like an earthen dam. A bridge
        // keeps nearly upright sides and ends 9 below the middle.
        var bank = Bed(new(-BedHalf - 18, -26, s_earth), new(BedHalf + 18, -26, s_earth));
        var bridge = Bed(new(-BedHalf + 1, -9, BridgeColor), new(BedHalf - 1, -9, BridgeColor));
        // Where the lanes leapfrog, each runs on a bed of its own.
        var plank = Profile.Of(
            Profile.Of(Surface.Chalk, Plank()),
            Profile.Of(Surface.Metal, Rail(-Gauge, 0), Rail(Gauge, 0))
        );
        for (var row = 0; row < track.Plan.Stretches.Count; row++)
        {
            var stretch = track.Plan.Stretches[row];
            // A leapfrog stretch lays its track on the lanes' own paths and leaves the shared bed
            // without a mesh.
            if (stretch.Leapfrog.To > 0)
            {
                yield return Lay(track.PathsOf(Lane.Left)[row], row, plank);
                yield return Lay(track.PathsOf(Lane.Right)[row], row, plank);
            }
            else
            {
                yield return Lay(track.Beds[row], row, stretch.IsRaised ? bridge : bank);
                // Exactly two parts with track mean one jump between them, from the end of the
                // first to the start of the second. An unbroken bed gives one part and gets no
                // ends.
                if (track.StretchesWithTrack(track.Beds[row], row) is [var before, var after])
                {
                    JumpEnds.Add(track.Beds[row], before.To, after.From, track.Parent);
                }
            }
        }

        var (sleeper, kerb) = (
            Block("Sleeper", new Vector3(10, 1.5f, 2.7f), 0.7f),
            Block("Kerb", new Vector3(3, 2.2f, KerbLength / 2 - 0.3f), 1.1f)
        );
        foreach (var lane in lanes)
        {
            // Lane paths run at the height of the rails' top, so 1 - 3.4 = -2.4 puts a sleeper's
            // middle 1 above the bed's middle. It reaches from -0.5 to 2.5 there, so the rails
            // stand out above it.
            AddProps(track.PathsOf(lane), Sleepers(sleeper, lane), SleeperSpacing, new Vector3(0, 1 - RailTop, 0));
            // With a half width of 3 about 33, the kerbs cover 30 to 36 and stay within the bed's
            // half width of 37.
            AddProps(track.Beds, Kerbs(kerb, lane), KerbLength, new Vector3((int)lane * 33, 0.6f, 0));
        }

        // Has to follow the loops above, because they fill the lists of extrusions and props on
        // these paths.
        foreach (var paths in new[] { track.PathsOf(Lane.Left), track.PathsOf(Lane.Right), track.Beds })
        {
            foreach (var mesh in RaceLane.BakeVisual(paths))
            {
                yield return mesh;
            }
        }

        Mesh Bed(ProfilePoint left, ProfilePoint right) =>
            Profile.Of(Profile.Of(Surface.Chalk, [left, .. s_bedTop, right]), Profile.Of(Surface.Metal, rails));
    }

    /// <summary>
    /// Extrudes the profile once for each part that has track, so a jump stays open. The path is
    /// refreshed after all parts are in the list.
    /// </summary>
    private DynamicTrackMesh Lay(DynamicMeshTrackPath path, int row, Mesh profile)
    {
        var stretch = track.Plan.Stretches[row];
        var mesh = MeshOf(path);
        foreach (var (from, to) in track.StretchesWithTrack(path, row))
        {
            mesh._meshExtrusionRenderers.Add(
                new TrackMeshData(Profile.Along(profile, path, stretch.Name, from, to, castsShadow: stretch.IsRaised))
            );
        }

        path.RefreshMesh();
        return mesh;
    }

    private void AddProps(DynamicMeshTrackPath[] paths, TrackProp prop, float spacing, Vector3 offset)
    {
        // The spacing comes from the whole lap, not from one row, so it is the same in all rows of
        // a lane or of the beds.
        var even = Even(paths, spacing);
        for (var row = 0; row < paths.Length; row++)
        {
            // Compares references, so it relies on Beds returning the same array each time.
            // Otherwise kerbs would also appear on the unused bed of a leapfrog stretch.
            if (paths == track.Beds && track.Plan.Stretches[row].Leapfrog.To > 0)
            {
                continue;
            }

            foreach (var (from, to) in track.StretchesWithTrack(paths[row], row))
            {
                MeshOf(paths[row])._trackProps.Add(new TrackPropsData(prop, even, offset, from, to));
            }
        }
    }

    private static DynamicTrackMesh MeshOf(DynamicMeshTrackPath path)
    {
        if (path.PathRenderer is DynamicTrackMesh mesh)
        {
            return mesh;
        }

        // Reached when the path has no mesh of this type yet. Storing the new one on the path lets
        // Lay and AddProps share it instead of each adding their own.
        mesh = path.AddComponent<DynamicTrackMesh>(mesh =>
            (mesh._path, mesh._trackDefinition) = (path, ZVLMeshExtrusionRenderer.DeviceDefinition)
        );
        path._pathRenderer = mesh;
        return mesh;
    }

    /// <summary>
    /// The cross-section of a single lane's bed. Heights count from the rails' top, where the
    /// lane's path runs, so the surface lies at 0.4 - 3.4 = -3. The steps of 0.1 between edge and
    /// ballast keep the two colours from blending.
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

    /// <summary>
    /// `top` is the height of the rail's top above the path that it is extruded along: 3.4 on the
    /// shared bed, 0 on a lane's own path. The foot lies 2.4 lower, level with the sleepers'
    /// middle.
    /// </summary>
    private static ProfilePoint[] Rail(float x, float top) =>
        [
            new(x - 0.9f, top + 1 - RailTop, s_steelSide),
            new(x - 0.9f, top - 0.3f, s_steel),
            new(x - 0.55f, top, s_steel),
            new(x + 0.55f, top, s_steel),
            new(x + 0.9f, top - 0.3f, s_steel),
            new(x + 0.9f, top + 1 - RailTop, s_steelSide),
        ];

    private TrackProp Sleepers(Mesh mesh, Lane lane)
    {
        var color = Color.FromHex(lane == Lane.Right ? "C98552" : "8C6BC9");
        var sleeper = Prop($"{lane} sleeper", mesh);
        sleeper._seenFrom = 900;
        // Thirteen shades of the lane's colour vary the brightness from sleeper to sleeper. The
        // factor scales alpha as well, so alpha is set back to 1.
        sleeper._tints =
        [
            .. Enumerable.Range(0, 13).Select(i => (Color32)(color * (0.9f + 0.2f * Noise.Hash(i, 0))).WithAlpha(1)),
        ];
        return sleeper;
    }

    private TrackProp Kerbs(Mesh mesh, Lane lane)
    {
        var kerb = Prop($"{lane} kerb", mesh);
        kerb._seenFrom = 1600;
        kerb._fillsSpacing = true;
        // Two colours take turns, which is why Even asks for an even number of kerbs: with an odd
        // one, two of the same colour would meet where the lap closes.
        kerb._tints = [Color.FromHex(lane == Lane.Left ? "E8303A" : "FFC93C"), Color.FromHex("FFF8EC")];
        return kerb;
    }

    /// <summary>Returns the spacing closest to the given one that fits an even number of times into the lap.</summary>
    private static float Even(TrackPath[] paths, float spacing)
    {
        var length = paths.Sum(static path => path.Length);
        // Rounds the number of pairs: a lap of 1000 with spacing 14 holds 35.7 pairs, so 36, which
        // makes 72 pieces at about 13.9. The lap must be longer than one spacing, or there would
        // be no pair to divide by.
        return length / (MathF.Round(length / spacing / 2) * 2);
    }

    /// <summary>Creates the template that is copied along the track, and is never visible itself.</summary>
    private TrackProp Prop(string name, Mesh mesh)
    {
        var template = new SceneObject(name, track.Parent);
        template.SetActive(false);
        template.AddComponent<MeshFilter>(filter => filter.SharedMesh = mesh);
        template.AddComponent<MeshRenderer>(static renderer =>
            (renderer.SharedMaterial, renderer.CastsShadow) = (Material.Lit, false)
        );
        return template.AddComponent<TrackProp>();
    }

    /// <summary>A box with bevelled upper edges, given by half its size. It has no underside.</summary>
    private static Mesh Block(string name, Vector3 half, float bevel)
    {
        var block = new MeshBuilder();
        var (x, y, z) = (half.X, half.Y, half.Z);
        // The bevel draws the top in on all sides, so it must be smaller than the half width and
        // half length.
        var (ix, iz) = (x - bevel, z - bevel);
        // The three rings list their corners in the same order, so equal indices lie above each
        // other and the faces' normals point outwards.
        Vector3[] top = [new(-ix, y, -iz), new(-ix, y, iz), new(ix, y, iz), new(ix, y, -iz)];
        Vector3[] rim = [new(-x, y - bevel, -z), new(-x, y - bevel, z), new(x, y - bevel, z), new(x, y - bevel, -z)];
        Vector3[] foot = [new(-x, -y, -z), new(-x, -y, z), new(x, -y, z), new(x, -y, -z)];
        Face(block, top[0], top[1], top[2], top[3]);
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            Face(block, rim[i], rim[next], top[next], top[i]);
            Face(block, foot[i], foot[next], rim[next], rim[i]);
        }

        return block.ToMesh(name);
    }

    private static void Face(MeshBuilder block, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        // The normal follows from the order of the first three corners, which must not lie on one
        // line. Every face adds corners of its own, so edges stay sharp, and white lets the prop's
        // tint show.
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        block.AddQuad(Corner(a), Corner(b), Corner(c), Corner(d));

        int Corner(Vector3 at) => block.Add(at, normal, default, Color32.White, new Surface(110));
    }
}
