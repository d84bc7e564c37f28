/*
 * Puts the castle's buildings beside the track and sweeps the meshes that follow it. Positions are
 * given as a place along the track and a side offset, which the stage turns into points in the
 * world. Reserve keeps ground free in the planting, using the same table of buildings that Build
 * later reads, so the clearings match what is put there. Build then adds the hall, the towers and
 * cottages, the battlements, the slide and the lanterns, and yields the swept meshes as it goes.
 * Models that stand on the ground get their height from the terrain, the others from the track.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.ChillyCastle;

/// <summary>The buildings in the snow: great hall, towers, battlements, ice slide, cottages and lanterns.</summary>
internal sealed class Castle(Stage stage, Planting plants, Terrain terrain, RaisedTrack raised)
{
    /// <summary>
    /// Places along the track. The hall's segments, floor, bounds and clearing are measured from
    /// Gate and Window, so moving either moves them together; the jokes time the portcullis sound
    /// by Gate.
    /// </summary>
    public const float Gate = 1060;
    public const float HallEnd = 1562;
    public const float Window = 1594;

    /// <summary>
    /// The spacing of hall segments, and the length from which the spacing of the battlement pieces
    /// is derived.
    /// </summary>
    private const float SegmentLength = 64;
    /// <summary>
    /// The battlements end where the ramp and its walls begin, and the second row of lanterns
    /// starts 50 after SlideTo.
    /// </summary>
    private const float SlideFrom = 3457;
    private const float SlideTo = 4230;

    /// <summary>Towers and cottages: each one's place, side and size.</summary>
    private static readonly (string Model, float Place, float Side, float Size)[] s_buildings =
    [
        ("HouseSnow1", 60, 330, 2),
        ("HouseSnow2", 250, 345, 2.2f),
        ("HouseSnow1", 470, -300, 2),
        ("HouseSnow2", 180, -340, 2),
        ("TowerPink", 1250, -120, 0.9f),
        ("TowerViolet", 1300, 125, 0.8f),
        ("TowerViolet", 2046, 175, 1.15f),
        ("TowerPink", 3050, -120, 1.25f),
        ("TowerViolet", 3120, 125, 1),
        ("TowerTall", 3308, -190, 1),
        ("TowerPink", 3330, 115, 1.15f),
        ("TowerViolet", 3560, -125, 0.95f),
        ("TowerPink", 3680, -230, 1.1f),
        ("TowerViolet", 3520, 135, 1.1f),
        ("HouseSnow2", 4700, 160, 2),
        ("HouseSnow1", 5050, -150, 2),
        ("HouseSnow2", 5130, -175, 1.7f),
        ("HouseSnow1", 5480, 160, 2.1f),
    ];

    /// <summary>
    /// Models that Build passes to Lamps.Kindle. Meshes includes this array, so a name added here
    /// is listed there too.
    /// </summary>
    private static readonly string[] s_lit =
    [
        "CastleGate",
        "HallSegment",
        "RoseGable",
        "TowerPink",
        "TowerViolet",
        "TowerTall",
        "HouseSnow1",
        "HouseSnow2",
        "SnowLantern",
    ];

    /// <summary>
    /// Shared by the buildings and battlements; the small lanterns use a SeenFrom of only 1500.
    /// </summary>
    private static readonly Crop s_large = new() { SeenFrom = 4000 };

    /// <summary>
    /// For the hall, which casts no shadow, so that it is light inside. A radius of 0 means no shadow.
    /// </summary>
    private static readonly Crop s_unshaded = s_large with { Radius = 0 };

    private static readonly Color s_wall = Color.FromHex("A9B8EE");
    private static readonly Color s_ice = Color.FromHex("9FE0FF");
    private static readonly Color s_paleIce = Color.FromHex("B2E7FF");
    private static readonly Color s_snow = Color.FromHex("F6FBFF");

    public static IEnumerable<string> Meshes =>
        [.. s_lit, "CastleWall", "SupportBlue", "SupportPurple", "Snowball", "Snowflake"];

    /// <summary>The bounds of the ground on which the hall stands.</summary>
    public Bounds Hall => Bounds.FromMinMax(stage.Point(Gate, 66), stage.Point(Window, -66));

    /// <summary>
    /// Static, because it needs only the plan and the planting and not a finished stage or terrain.
    /// </summary>
    public static void Reserve(TrackPlan plan, Planting plants)
    {
        foreach (var (_, place, side, size) in s_buildings)
        {
            // The radius grows with the model: a cottage of size 2 keeps 70 units free, a tower of
            // size 0.9 keeps 31.5.
            Keep(place, side, 35 * size);
        }

        // Ten circles from 1060 to 1600 cover the hall. They are 60 apart with a radius of 115, so
        // they overlap and leave no gap between them.
        for (var place = Gate; place < Window + 60; place += 60)
        {
            Keep(place, 0, 115);
        }

        // The snowman himself is placed by ChillyCastleJokes. Sharing its constants keeps his
        // clearing under him when he is moved.
        Keep(ChillyCastleJokes.Snowman, ChillyCastleJokes.SnowmanSide, 90);

        void Keep(float place, float side, float radius)
        {
            var at = plan.At(place).Beside(side);
            plants.Reserve(new Vector2(at.X, at.Z), radius);
        }
    }

    /// <summary>Adds the buildings, and returns the meshes that run along the track, one by one.</summary>
    public IEnumerable<Mesh> Build()
    {
        // This is an iterator, so nothing is put until the result is enumerated. It must be run
        // through to the end exactly once: stopping early leaves out the later buildings, and a
        // second pass would add them again.
        Array.ForEach(s_lit, Lamps.Kindle);
        yield return AddHall();
        foreach (var (model, place, side, size) in s_buildings)
        {
            // The quarter turn changes sign with the side, so the same face of a model is turned
            // to the track on the left and on the right.
            Put(model, OnGround(place, side), place, side > 0 ? -90 : 90, size);
        }

        raised.AddStacks(1660, 2540);
        yield return AddBattlements(2700, 2748);
        // The gap between the two stretches, from 2748 to 2988, is centred on 2868, where the
        // dragon sits.
        yield return AddBattlements(2988, SlideFrom);
        yield return Ramp();
        yield return SlideWall(-1);
        yield return SlideWall(1);
        AddLanterns(-60, 960);
        AddLanterns(SlideTo + 50, Igloo.From - 40);
    }

    /// <summary>Adds the great hall, and returns the mesh of its floor.</summary>
    private Mesh AddHall()
    {
        // The gate and the gable at the other end are turned half a circle apart, so that they
        // face opposite ways.
        Put("CastleGate", stage.Point(Gate), Gate, 180);
        // Eight segments, at 1102, 1166 and so on up to 1550. The correction below shortens the
        // spacing from 64 to 63.2, which moves the last one back by about 6 units.
        for (var place = Gate + 42; place < Window - 20; place += SegmentLength)
        {
            // The segments overlap a little, because the track climbs.
            var at = stage.Point(place - (place - Gate) / 80);
            // Dropping the Y of the direction keeps the segments upright on the climbing track.
            plants.Put("HallSegment", at, Rotations.Look(stage.Plan.At(place).Forward with { Y = 0 }), 1, s_unshaded);
        }

        Put("RoseGable", stage.Point(Window), Window, 0);
        var (red, gold) = (Color.FromHex("E0538F"), Color.FromHex("FFD877"));
        var floor = new Sweep(stage.Plan, "Hall floor", Surface.Gloss with { Glow = 50 }) { Step = 15 };
        return floor.Tilted(
            Gate,
            Window,
            place =>
                [
                    new(-54, -1.5f, floor.Checker(place, 0, red, gold)),
                    new(0, -1.5f, floor.Checker(place, 1, red, gold)),
                    new(54, -1.5f, red),
                ]
        );
    }

    /// <summary>
    /// Adds battlements along both sides of the track, and returns the mesh of the wall that carries the track.
    /// </summary>
    private Mesh AddBattlements(float from, float to)
    {
        const float Half = 44;
        // The height of a piece from its origin to the top of its teeth.
        const float Teeth = 67;
        // Each side is walked separately, because in a bend the outer edge is longer and needs
        // more pieces than the inner one.
        foreach (var side in (int[])[-1, 1])
        {
            var before = stage.Point(from, side * Half);
            for (var place = from; place <= to; place += 2)
            {
                var at = stage.Plan.At(place).Beside(side * Half);
                // Walks in steps of 2 until the straight distance from the last joint reaches 61,
                // so pieces 64 long overlap slightly at their joints. No piece is put where the
                // track is 185 high or more, and a remainder shorter than 61 stays without one.
                if (Vector3.Distance(at, before) >= SegmentLength - 3 && stage.Plan.HeightAt(place) < 185)
                {
                    // The piece sits midway between its joints, 58 below the bed, so its teeth end
                    // 9 above it. The cross product is horizontal, which keeps pieces upright on
                    // slopes, and the factor side mirrors the two rows.
                    plants.Put(
                        "CastleWall",
                        (at + before) / 2 + Vector3.UnitY * (9 - Teeth),
                        Rotations.Look(Vector3.Cross(Vector3.UnitY, at - before) * side),
                        1,
                        s_large
                    );
                    before = at;
                }
            }
        }

        var wall = new Sweep(stage.Plan, "Battlements", Surface.Matte) { Step = 16, HasEnds = true };
        // The wall is 40 wide to either side, 4 less than the battlements, so they cover its
        // edges.
        return wall.Level(from, to, place => Solid(place, Half - 4, wall.Checker(place, 0, s_wall, s_wall * 0.95f)));
    }

    private Mesh Ramp()
    {
        var ramp = new Sweep(stage.Plan, "Ice ramp", Surface.Gloss) { Step = 30, HasEnds = true };
        return ramp.Level(SlideFrom, SlideTo, place => Solid(place, 46, ramp.Checker(place, 0, s_ice, s_paleIce)));
    }

    /// <summary>Returns the cross-section of a wall or ramp that reaches from the ground up to the bed.</summary>
    private ProfilePoint[] Solid(float place, float half, Color color)
    {
        // The foot lies at a height of -20 and is 6 wider on either side, so the faces slope: a
        // half width of 40 gives 80 at the top and 92 at the foot. The top edges are measured
        // separately, 4 below the bed, so the top follows a banked track.
        var at = stage.Plan.At(place);
        return
        [
            new(-half - 6, -20, color),
            new(-half, at.Beside(-half, -4).Y, s_snow),
            new(half, at.Beside(half, -4).Y, color),
            new(half + 6, -20, color),
        ];
    }

    /// <summary>
    /// The side, -1 or 1, moves only the centre of the section. The offsets keep their signs, so
    /// the points run in the same order on both sides: 39, 46, 52, 49 on one and -49, -52, -46, -39
    /// on the other.
    /// </summary>
    private Mesh SlideWall(int side)
    {
        var wall = new Sweep(stage.Plan, "Slide wall", Surface.Gloss with { Glow = 25 }) { Step = 30, HasEnds = true };
        return wall.Tilted(
            SlideFrom,
            SlideTo,
            place =>
            {
                var ice = wall.Checker(place, 0, s_ice, s_paleIce);
                return
                [
                    new(side * 44 - 5, -6, ice),
                    new(side * 49 - 3, 15, s_snow),
                    new(side * 49 + 3, 15, ice),
                    new(side * 44 + 5, -6, ice),
                ];
            }
        );
    }

    private void AddLanterns(float from, float to)
    {
        var lanterns = new Crop { SeenFrom = 1500 };
        // The side flips at each step of 75, so lanterns on the same side are 150 apart. From -60
        // to 960 this gives 14 of them.
        for (var (place, side) = (from, 1); place < to; place += 75, side = -side)
        {
            var bed = stage.Plan.At(place).Beside(side * 43, -6);
            plants.Put("SnowLantern", bed, Quaternion.Identity, 1.1f, lanterns);
        }
    }

    /// <summary>
    /// Takes only X and Z from the track and the height from the terrain, then sinks the model by 2
    /// so that no gap shows under it on uneven ground.
    /// </summary>
    private Vector3 OnGround(float place, float side)
    {
        var at = stage.Point(place, side);
        return at with { Y = terrain.HeightAt(new Vector2(at.X, at.Z)) - 2 };
    }

    /// <summary>
    /// The angle is relative to the direction of the track at place, levelled so that the model
    /// stands upright. The position is passed separately, because a model may stand far from the
    /// track.
    /// </summary>
    private void Put(string model, Vector3 at, float place, float angle, float size = 1)
    {
        var turn = Rotations.Look(stage.Plan.At(place).Forward with { Y = 0 }) * Rotations.FromEuler(0, angle, 0);
        plants.Put(model, at, turn, size, s_large);
    }
}
