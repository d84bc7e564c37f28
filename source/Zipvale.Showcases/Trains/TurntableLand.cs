/*
 * Builds the fixed scenery round a toy turntable and hands back the one part that a caller may
 * turn. Build is the way in: it puts hills, plants, flowers and clouds under the given land, in
 * the land's own axes. The track hangs under a child turned by Heading, so that its code can treat
 * z as the way along the rails. Models are copied from resources by Place, while the round shapes
 * are made as meshes by AddRound. No state is kept between calls, but the radius and heading tie
 * table, track, flowers and tunnel together.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>The turntable on its lawn, the tunnel that trains come out of, and the hills around.</summary>
internal static class TurntableLand
{
    /// <summary>Height of the rails above the table's boards.</summary>
    public const float RailTop = 2.6f;

    /// <summary>
    /// Outer edge of the turning rim. The pit's wall begins 0.4 beyond it and the fixed rails 1.5
    /// beyond it, so neither touches the disc as it turns.
    /// </summary>
    private const float Radius = 28;
    /// <summary>
    /// Distance of each rail from the middle of the track, so the two rails lie 12.6 apart.
    /// </summary>
    private const float Gauge = 6.3f;

    /// <summary>
    /// The trains' heading in degrees: past the child's right shoulder, so that face and side are seen.
    /// </summary>
    private const float Heading = 146;

    /// <summary>
    /// X and Z are in the land's space, Turn is in degrees, and Size multiplies the common model
    /// scale. Unlike the flowers, these places are not checked against the track.
    /// </summary>
    private static readonly (string Model, float X, float Z, float Turn, float Size)[] s_plants =
    [
        ("House1", 118, 196, 200, 1.5f),
        ("House3", 214, 150, 220, 1.5f),
        ("Windmill", 30, 290, 180, 1.7f),
        ("TreeGreen1", -150, 70, 0, 1.3f),
        ("TreeMint1", -196, 118, 40, 1.5f),
        ("TreeAmber1", -128, 190, 90, 1.3f),
        ("TreeGreen2", 66, 150, 10, 1.2f),
        ("TreeMint2", 160, 92, 60, 1.3f),
        ("TreeAmber2", 260, 210, 0, 1.5f),
        ("TreeGreen3", -20, 220, 30, 1.4f),
        ("Pine1", -260, 240, 0, 1.5f),
        ("Pine2", -228, 268, 70, 1.7f),
        ("Pine3", 330, 260, 0, 1.6f),
        ("BushGreen", 96, 40, 0, 1),
        ("BushMint", -104, 20, 0, 1),
        ("BushAmber", 112, 66, 50, 1),
        ("LampPost", 62, 34, 200, 1),
        ("Bench", 84, 58, 215, 1),
        ("Sheep", -92, 52, 120, 1),
    ];

    /// <summary>
    /// Taken in turn by index. Each name must be a model in the scenery folder, because Place
    /// requires it.
    /// </summary>
    private static readonly string[] s_flowers =
    [
        "FlowersWhite",
        "FlowersPink",
        "FlowersYellow",
        "FlowersPurple",
        "Grass1",
        "Grass2",
    ];

    /// <summary>Returns the table, whose own z runs along the rails.</summary>
    public static Transform Build(Transform land)
    {
        AddHills(land);
        foreach (var (model, x, z, turn, size) in s_plants)
        {
            Place(land, model, new Vector3(x, 0, z), turn, size);
        }

        AddFlowers(land);
        var rails = new SceneObject("Rails", land).Transform;
        rails.LocalEulerAngles = new Vector3(0, Heading, 0);
        AddRails(rails, -240, -Radius - 1.5f);
        AddRails(rails, Radius + 1.5f, 160);
        Place(rails, "TunnelPortal", new Vector3(0, RailTop, -146), 0, 0.8f);
        var disc = AddDisc(rails);
        for (var i = 0; i < 7; i++)
        {
            AddCloud(land, i);
        }

        // This comes last because it has to reach all that was created above.
        land.SceneObject.SetLayerOfTree(GameLayers.Landscape);
        return disc;
    }

    private static Transform AddDisc(Transform rails)
    {
        // The pit's wall stays; all else turns.
        AddRound(
            "Wall",
            rails,
            [new(Radius + 0.4f, -3), new(Radius + 0.4f, 1.2f), new(Radius + 3.4f, 1.2f), new(Radius + 4.4f, -2)],
            static _ => Color.FromHex("C7B8A8"),
            Surface.Chalk
        );
        // Only what hangs under this object turns with the table. The wall was given the rails as
        // its parent and so stands still.
        var disc = new SceneObject("Disc", rails).Transform;
        AddRound(
            "Boards",
            disc,
            [new(0, 0), new(Radius - 4, 0)],
            static part => Color.FromHex(part % 2 == 0 ? "F0C88C" : "E8BC7C"),
            Surface.Matte
        );
        // Stripes are four parts wide, which gives 24 round the rim. An even number is needed, or
        // two stripes of one colour would meet where the circle closes.
        AddRound(
            "Rim",
            disc,
            [
                new(Radius - 4, -1),
                new(Radius - 4, 1),
                new(Radius - 3.4f, 1.6f),
                new(Radius - 0.6f, 1.6f),
                new(Radius, 0.8f),
                new(Radius, -3),
            ],
            static part => Color.FromHex(part / 4 % 2 == 0 ? "E8303A" : "FFF6DC"),
            Surface.Gloss
        );
        // Runs from -24 to 24, just as far as the rim's inner edge. Its length of 48 gets six
        // sleepers, 8 apart.
        AddRails(disc, 4 - Radius, Radius - 4);
        // A square of 50.4 stands in for the circle: its sides lie 25.2 from the middle, inside
        // the rim, but its corners reach about 35.6, beyond it.
        disc.AddComponent<BoxCollider>(static box => box.Size = new Vector3(Radius * 1.8f, 4, Radius * 1.8f));
        return disc;
    }

    private static void AddRails(Transform parent, float from, float to)
    {
        // The spacing aimed at; the real one is stretched so that whole sleepers fill the length.
        const float Spacing = 7.5f;

        var (middle, length) = ((from + to) / 2, to - from);
        foreach (var side in (float[])[-1, 1])
        {
            Lay("Rail", 1.8f, length, 1.6f, "C9D2DC", new Vector3(side * Gauge, RailTop - 1.6f, middle));
        }

        // Rounds down, so sleepers are never closer than Spacing. From 29.5 to 160 the length is
        // 130.5, which gives 17 sleepers about 7.7 apart, with half a step free at either end. A
        // track shorter than 7.5 gets none.
        var count = (int)(length / Spacing);
        for (var i = 0; i < count; i++)
        {
            Lay("Sleeper", 20, 4.2f, 1.2f, "B0703F", new Vector3(0, 0, from + (i + 0.5f) * length / count));
        }

        // The plate is made upright, with its length along y; the quarter turn round x lays that
        // length along z.
        void Lay(string name, float width, float along, float thickness, string color, Vector3 place) =>
            ToyShapes
                .Place(
                    name,
                    ToyShapes.Plate(width, along, thickness, MathF.Min(width, along) * 0.3f),
                    color,
                    place,
                    parent
                )
                .Transform.LocalEulerAngles = new Vector3(90, 0, 0);
    }

    private static void AddHills(Transform land)
    {
        // The middle dips to -3 to stay below the boards at 0. At radius 32.4 the slope has risen
        // to about -2, which is where the foot of the pit's wall ends, so a change to either
        // outline must keep them meeting. Far out the ground falls away.
        AddRound(
            "Lawn",
            land,
            [new(0, -3), new(90, -0.2f), new(260, 0), new(700, -30), new(2600, -160)],
            static part => Color.FromHex(part / 3 % 2 == 0 ? "7CCB4E" : "74C449"),
            Surface.Chalk
        );
        // One mesh serves all the hills, the tunnel's too; only the scale of each object differs.
        var hill = ToyShapes.Ball(1);
        (float X, float Z, float Width, float Height, string Color)[] hills =
        [
            (-330, 560, 300, 110, "5DB84A"),
            (60, 700, 380, 130, "69C04C"),
            (420, 520, 280, 95, "7ACB50"),
            (-640, 760, 380, 170, "4FAE45"),
            (760, 780, 400, 150, "58B448"),
        ];
        foreach (var (x, z, width, height, color) in hills)
        {
            ToyShapes.Place("Hill", hill, color, new Vector3(x, -30, z), land).Transform.LocalScale = new Vector3(
                width,
                height,
                width * 0.7f
            );
        }

        // The tunnel runs through this hill.
        var back = Vector3.Transform(-Vector3.UnitZ, Rotations.FromEuler(0, Heading, 0));
        // The direction back is the rails' -z seen from the land, about (-0.56, 0, 0.83), so the
        // centre lies near x -124 and z 184. That is 76 behind the portal, which stands at -146 on
        // the same line. The hill itself is not turned, so its scale follows the land's axes.
        ToyShapes.Place("TunnelHill", hill, "69C04C", back * 222, land).Transform.LocalScale = new Vector3(96, 80, 82);
    }

    private static void AddFlowers(Transform land)
    {
        for (var i = 0; i < 90; i++)
        {
            // Each step turns by about 137.5 degrees, the golden angle, which spreads the flowers
            // evenly without visible spokes.
            var angle = i * MathF.Tau * 0.382f;
            var distance = Radius + 14 + Noise.Hash(i, 5) * 110;
            var (x, z) = (MathF.Sin(angle) * distance, MathF.Cos(angle) * distance);
            // Turning back by the heading gives the place in the rails' space, where X is the
            // distance sideways from the track. A flower at x 0 and z 50 gets an X of about -28
            // and is kept.
            var along = Vector3.Transform(new Vector3(x, 0, z), Rotations.FromEuler(0, -Heading, 0));
            if (MathF.Abs(along.X) > 17)
            {
                // The limit of 17 leaves 7 free beside the sleepers, which reach 10 to each side.
                // Flowers nearer than that are dropped, not moved, so fewer than 90 may appear.
                Place(land, s_flowers[i % s_flowers.Length], new Vector3(x, 0, z), i * 77, 1);
            }
        }
    }

    private static void AddCloud(Transform land, int number)
    {
        // Subtracting 3 centres the seven clouds, from x -630 to 630. If Build makes another
        // number of them, this must follow.
        var place = new Vector3(
            (number - 3) * 210,
            190 + Noise.Hash(number, 2) * 150,
            900 + Noise.Hash(number, 1) * 300
        );
        var cloud = Place(land, $"Cloud{number % 3 + 1}", place, 180, 4 + Noise.Hash(number, 3) * 2);
        cloud.GetComponentInChildren<MeshRenderer>().OrNull()?.CastsShadow = false;
        cloud.Transform.MoveBy(new Vector3(160, 0, 0), 90).SetLoops(-1, LoopKind.BackAndForth);
    }

    /// <summary>
    /// Place and turn are relative to the parent, so the portal's are in the rails' space. The
    /// scale replaces the one that the copy came with.
    /// </summary>
    private static SceneObject Place(Transform parent, string model, Vector3 place, float turn, float size)
    {
        var copy = SceneObject.Copy(Resources.Require<SceneObject>("Models/Scenery/" + model), parent);
        copy.Transform.LocalPosition = place;
        copy.Transform.LocalEulerAngles = new Vector3(0, turn, 0);
        copy.Transform.LocalScale = new Vector3(Planting.ModelScale * size);
        return copy;
    }

    /// <summary>Turns an outline of radii and heights, from the middle outwards, round the y axis.</summary>
    private static void AddRound(
        string name,
        Transform parent,
        Vector2[] outline,
        Func<int, Color> paint,
        Surface surface
    )
    {
        const int Parts = 96;

        var builder = new MeshBuilder();
        for (var i = 1; i < outline.Length; i++)
        {
            var (inner, outer) = (outline[i - 1], outline[i]);
            // The segment's normal: a flat one going outwards faces up, a rising wall faces the
            // middle and a falling one faces out. Two equal points in a row have no direction and
            // would give NaN.
            var slope = Vector2.Normalize(new Vector2(inner.Y - outer.Y, outer.X - inner.X));
            for (var part = 0; part < Parts; part++)
            {
                var color = (Color32)paint(part);
                // Each quad adds four corners of its own, so that colours and normals stay sharp
                // at its edges. At radius 0 the two inner corners coincide and the quad becomes a
                // triangle.
                builder.AddQuad(
                    Corner(inner, slope, part, color),
                    Corner(outer, slope, part, color),
                    Corner(outer, slope, part + 1, color),
                    Corner(inner, slope, part + 1, color)
                );
            }
        }

        var round = new SceneObject(name, parent);
        round.AddComponent<MeshFilter>(filter => filter.SharedMesh = builder.ToMesh(name));
        round.AddComponent<MeshRenderer>(static renderer => renderer.SharedMaterial = Material.Lit);

        int Corner(Vector2 place, Vector2 slope, int part, Color32 color)
        {
            var (sine, cosine) = MathF.SinCos(part * MathF.Tau / Parts);
            return builder.Add(
                new Vector3(sine * place.X, place.Y, cosine * place.X),
                new Vector3(sine * slope.X, slope.Y, cosine * slope.X),
                default,
                color,
                surface
            );
        }
    }
}
