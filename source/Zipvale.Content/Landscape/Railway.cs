using System.Numerics;
using Zipvale.Content.Tracks;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>
/// What the trains run on: the bed with its kerbs, and on it two lanes of rails and sleepers, in two colours so that a
/// child sees at once which lane is whose.
/// </summary>
public sealed class Railway(TrackPlan plan)
{
    /// <summary>Height of the rails' top above the course.</summary>
    public const float RailTop = 3.4f;

    private const float BedHalf = 33;
    private const float Gauge = 6.3f;

    /// <summary>Length of a piece that is drawn or left out as a whole.</summary>
    private const float PieceLength = 240;

    private const float SleeperSpacing = 8.5f;
    private const float KerbLength = 14;

    private static readonly Color s_ballast = Color.FromHex("DCBF92");
    private static readonly Color s_ballastEdge = Color.FromHex("C9A77C");
    private static readonly Color s_earth = Color.FromHex("A98A5E");
    private static readonly Color s_steel = Color.FromHex("C9D2DC");
    private static readonly Color s_steelSide = Color.FromHex("8E98A8");

    private readonly Profile _bed = new(
        new ProfilePoint(-BedHalf - 22, -26, s_earth),
        new ProfilePoint(-BedHalf - 4, -1, s_ballastEdge),
        new ProfilePoint(-BedHalf + 3, 0, s_ballastEdge),
        new ProfilePoint(-TrackPlan.LaneOffset, 0.4f, s_ballast),
        new ProfilePoint(0, 0, s_ballastEdge),
        new ProfilePoint(TrackPlan.LaneOffset, 0.4f, s_ballast),
        new ProfilePoint(BedHalf - 3, 0, s_ballastEdge),
        new ProfilePoint(BedHalf + 4, -1, s_ballastEdge),
        new ProfilePoint(BedHalf + 22, -26, s_earth)
    );

    public void Build(Transform parent)
    {
        for (var from = 0f; from < plan.Length; from += PieceLength)
        {
            BuildPiece(parent, from, MathF.Min(from + PieceLength, plan.Length));
        }

        var sleeper = Block("Sleeper", new Vector3(10, 1.5f, 2.7f), 0.7f);
        Sleepers(parent, sleeper, Lane.Left, Color.FromHex("C98552"));
        Sleepers(parent, sleeper, Lane.Right, Color.FromHex("8C6BC9"));
        var kerb = Block("Kerb", new Vector3(3, 2.2f, KerbLength / 2 - 0.3f), 1.1f);
        Kerbs(parent, kerb, -1, Color.FromHex("E8303A"));
        Kerbs(parent, kerb, 1, Color.FromHex("FFC93C"));
    }

    private void BuildPiece(Transform parent, float from, float to)
    {
        var bed = new MeshBuilder();
        _bed.Sweep(bed, plan.At, from, to, 12, Surface.Chalk);
        Show(parent, "Bed", bed, Material.Lit);

        var rails = new MeshBuilder();
        foreach (var lane in (Lane[])[Lane.Left, Lane.Right])
        {
            Rail(-Gauge).Sweep(rails, place => plan.At(place, lane), from, to, 12, Surface.Metal);
            Rail(Gauge).Sweep(rails, place => plan.At(place, lane), from, to, 12, Surface.Metal);
        }

        Show(parent, "Rails", rails, Material.Lit);
    }

    private static Profile Rail(float x) =>
        new(
            new ProfilePoint(x - 0.9f, 1, s_steelSide),
            new ProfilePoint(x - 0.9f, RailTop - 0.3f, s_steel),
            new ProfilePoint(x - 0.55f, RailTop, s_steel),
            new ProfilePoint(x + 0.55f, RailTop, s_steel),
            new ProfilePoint(x + 0.9f, RailTop - 0.3f, s_steel),
            new ProfilePoint(x + 0.9f, 1, s_steelSide)
        );

    private void Sleepers(Transform parent, Mesh mesh, Lane lane, Color color)
    {
        var sleepers = Scatter(parent, $"{lane} sleepers", mesh, 900);
        var count = (int)(plan.Length / SleeperSpacing);
        for (var i = 0; i < count; i++)
        {
            var place = plan.At(plan.Length * i / count, lane);
            var shade = 0.9f + 0.2f * Noise.Hash(i, (int)lane);
            var turn = Rotations.FromEuler(0, (Noise.Hash(i, 5) - 0.5f) * 3, 0);
            sleepers.Placements.Add(
                new ScatteredMesh(place.Beside(0, 1), place.Rotation * turn, Vector3.One, (color * shade).WithAlpha(1))
            );
        }
    }

    private void Kerbs(Transform parent, Mesh mesh, int side, Color color)
    {
        var kerbs = Scatter(parent, "Kerbs", mesh, 1600);
        // An even number, so that the colours take turns all the way round.
        var count = (int)(plan.Length / KerbLength / 2) * 2;
        for (var i = 0; i < count; i++)
        {
            var place = plan.At(plan.Length * (i + 0.5f) / count);
            var stretch = Vector3.Distance(
                plan.At(plan.Length * i / count).Beside(side * BedHalf),
                plan.At(plan.Length * (i + 1) / count).Beside(side * BedHalf)
            );
            kerbs.Placements.Add(
                new ScatteredMesh(
                    place.Beside(side * BedHalf, 0.6f),
                    place.Rotation,
                    new Vector3(1, 1, stretch / KerbLength),
                    i % 2 == 0 ? color : Color.FromHex("FFF8EC")
                )
            );
        }
    }

    private static ScatteredMeshes Scatter(Transform parent, string name, Mesh mesh, float distance)
    {
        var scattered = new SceneObject(name, parent).AddComponent<ScatteredMeshes>();
        scattered.Mesh = mesh;
        scattered.SharedMaterial = Material.Lit;
        scattered.CastsShadow = false;
        scattered.CellSize = 200;
        scattered.MaxDistance = distance;
        return scattered;
    }

    private static void Show(Transform parent, string name, MeshBuilder surface, Material material)
    {
        var piece = new SceneObject(name, parent);
        piece.AddComponent<MeshFilter>(filter => filter.SharedMesh = surface.ToMesh(name));
        piece.AddComponent<MeshRenderer>(renderer => renderer.SharedMaterial = material);
    }

    /// <summary>A box with its upper edges taken off, by half its size; its underside is never seen.</summary>
    private static Mesh Block(string name, Vector3 half, float bevel)
    {
        var block = new MeshBuilder();
        var (x, y, z) = (half.X, half.Y, half.Z);
        var (ix, iz) = (x - bevel, z - bevel);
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
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        block.AddQuad(Corner(a), Corner(b), Corner(c), Corner(d));

        int Corner(Vector3 at) => block.Add(at, normal, default, Color32.White, new Surface(110));
    }
}
