/*
 * Builds the fixed scenery of the docks: floors come back as meshes, while props go straight to
 * the planting and the piers to the raised track. Build is lazy, so each part is made only when
 * the caller asks for the next mesh, and the boats only after the last barge has been taken.
 * Enumerating it twice would add the props twice. Positions are a place along the track and a side
 * across it, but prop heights are absolute levels, which Put writes over the track's own height.
 * Variety comes from counters and from hashes of them or of the position.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.DaringDocks;

/// <summary>What stands still in the docks: the quay with its town, piers, the ship's deck, barges and boats.</summary>
internal sealed class Harbour(Stage stage, Planting plants, RaisedTrack raised)
{
    public const float SeaLevel = 4;
    public const float QuayLevel = 22;

    /// <summary>The places of the ship's doors.</summary>
    public const float Stern = 2400;
    public const float Bow = 2916;

    /// <summary>The quay runs through the start, so it begins before the lap does.</summary>
    private const float QuayFrom = -400;
    private const float QuayTo = 1100;
    private const float TownSide = -230;
    private const float WaterSide = 120;
    private const float ContainerSize = 1.3f;

    private static readonly string[] s_containers =
    [
        "ContainerStar",
        "ContainerBall",
        "ContainerTriangle",
        "ContainerStarPink",
        "ContainerBallOrange",
        "ContainerTriangleViolet",
    ];

    private static readonly string[] s_houses = ["HarbourHouse1", "HarbourHouse2", "HarbourHouse3"];
    /// <summary>
    /// The barrel is listed twice so that it takes half of the turns.
    /// </summary>
    private static readonly string[] s_clutter = ["Barrel", "FishingNet", "Barrel", "Bench"];
    private static readonly string[] s_boats = ["RowingBoatRed", "RowingBoatBlue"];

    private static readonly Crop s_large = new() { SeenFrom = 3000 };
    private static readonly Crop s_small = new() { SeenFrom = 800, Tier = PropGroupController.ePropTier.Tier1 };

    private static readonly Color s_stone = Color.FromHex("FFE3BC");
    private static readonly Color s_darkStone = Color.FromHex("F7CFA2");
    private static readonly Color s_wall = Color.FromHex("D9956F");
    private static readonly Color s_blue = Color.FromHex("3F8CFF");
    private static readonly Color s_white = Color.FromHex("FFF6E6");
    private static readonly Color s_plank = Color.FromHex("F0B878");
    private static readonly Color s_darkPlank = Color.FromHex("DE9F5E");

    /// <summary>
    /// Covers the models that this class passes to Put, and SupportRed, which the track scene names
    /// as the block for the raised track. A model newly used in Put belongs here too.
    /// </summary>
    public static IEnumerable<string> Meshes =>
        [.. s_containers, .. s_houses, .. s_clutter, .. s_boats, "Bollard", "LampPost", "SupportRed"];

    /// <summary>Adds the props, and returns the meshes of the floors below them, one by one.</summary>
    public IEnumerable<Mesh> Build()
    {
        yield return Quay();
        AddTown();
        AddPiers();
        yield return Deck();
        yield return Barge(1640, -150);
        yield return Barge(2150, 150);
        yield return Barge(4180, -170);
        yield return Barge(4960, 140);
        yield return Barge(5270, -150);
        AddBoats();
    }

    private Mesh Quay()
    {
        const int Rows = 12;
        const float Kerb = 7;
        var sweep = new Sweep(stage.Plan, "Quay", Surface.Chalk) { Step = 25, HasEnds = true };
        // The profile runs from the town's wall over the paving to the water's wall, and both
        // walls reach down to -4, below the sea at 4. The cast to float keeps row / Rows from
        // being a whole-number division. Row 11 ends at about 91, and the separate point at
        // WaterSide closes the paving and starts the striped kerb.
        return sweep.Level(
            QuayFrom,
            QuayTo,
            place =>
                [
                    new(TownSide - Kerb, -4, s_wall),
                    new(TownSide - Kerb, QuayLevel, sweep.Checker(place, 0, s_blue, s_white)),
                    .. Enumerable
                        .Range(0, Rows)
                        .Select(row => new ProfilePoint(
                            Interpolation.Lerp(TownSide, WaterSide, (float)row / Rows),
                            QuayLevel,
                            sweep.Checker(place, row, s_stone, s_darkStone)
                        )),
                    new(WaterSide, QuayLevel, sweep.Checker(place, 0, s_blue, s_white)),
                    new(WaterSide + Kerb, QuayLevel, s_wall),
                    new(WaterSide + Kerb, -4, s_wall),
                ]
        );
    }

    /// <summary>Adds houses on the land's side, and cargo and small things on both sides of the track.</summary>
    private void AddTown()
    {
        var number = 0;
        // Houses stand closer together in bends, 34 apart instead of 58, and alternate between two
        // depths, -165 and -179.
        for (var place = QuayFrom + 40; place < 860; place += IsBend(place) ? 34 : 58, number++)
        {
            Put(
                s_houses[number % 3],
                place,
                -165 - 14 * (number % 2),
                QuayLevel,
                90,
                1.7f + 0.4f * Noise.Hash(number, 1),
                s_large
            );
        }

        foreach (var place in (float[])[-60, 20, 100, 410, 530, 690])
        {
            AddCargo(place, 88, QuayLevel);
        }

        foreach (var place in (float[])[-360, -290, 600, 670, 880])
        {
            AddCargo(place, -92, QuayLevel);
        }

        // The counter runs on from the houses. The lamp's side follows its parity, and the clutter
        // goes on the opposite side. Halving the counter for the clutter gives two neighbours the
        // same model on different sides: 2 and 3 both pick the fishing net. Without it, each entry
        // would stay on one side.
        for (var place = QuayFrom + 20; place < QuayTo; place += 60, number++)
        {
            Put("Bollard", place, WaterSide - 6, QuayLevel, 0, 1.1f, s_small);
            var side = number % 2 == 0 ? -1 : 1;
            Put("LampPost", place + 12, side * 52, QuayLevel, 0, 1.3f, s_small);
            var away = -side * (58 + 50 * Noise.Hash(number, 2));
            Put(s_clutter[number / 2 % s_clutter.Length], place, away, QuayLevel, side * 90, 1.3f, s_small);
        }

        bool IsBend(float place) => stage.Plan.Stretches[stage.Plan.RowAt(place)].Turn != 0;
    }

    /// <summary>Adds a stack of one to three containers.</summary>
    private void AddCargo(float place, float side, float floor)
    {
        const float Height = 2.6f * Planting.ModelScale * ContainerSize;
        // Must match the container's model height at this scale, or stacked containers would gap
        // or overlap.
        var seed = (int)(place + side);
        // The factor 2.99 keeps a hash of exactly 1 from giving a fourth container. A hash of 0.5
        // gives 1 + 1 = 2.
        for (var level = 0; level < 1 + (int)(Noise.Hash(seed, 3) * 2.99f); level++)
        {
            // Adding 5 modulo 6 steps back by one, so the levels of a stack differ: place -60 and
            // side 88 give seed 28 and the indices 2, 1 and 0. Math.Abs is needed because places
            // before the start give negative seeds, and so negative indices.
            var model = s_containers[(Math.Abs(seed) / 10 + level * 5) % s_containers.Length];
            Put(
                model,
                place,
                side,
                floor + level * Height,
                (Noise.Hash(seed, level) - 0.5f) * 18,
                ContainerSize,
                s_large
            );
        }
    }

    private void AddPiers()
    {
        raised.AddStacks(1830, Stern - 30);
        raised.AddStacks(Bow + 40, 3770);
        raised.AddStacks(4045, 4840);
        // Where the lanes leapfrog, each has its own stacks, except where it crosses the other.
        foreach (var middle in (float[])[1414, 5202])
        {
            // The smallest distance is 215, which leaves the crossing itself free of stacks.
            // Around 1414 they stand at 1124, 1199, 1629 and 1704, one for each lane.
            foreach (var away in (float[])[-290, -215, 215, 290])
            {
                foreach (var lane in (Lane[])[Lane.Left, Lane.Right])
                {
                    var at = stage.Plan.At(middle + away, lane);
                    raised.AddStack(at.Position - Vector3.UnitY * 6, at.Forward);
                }
            }
        }
    }

    /// <summary>The floor of the ship's hold, and its cargo.</summary>
    private Mesh Deck()
    {
        // Measured once, at the stern, so the deck stays flat whatever the track does inside the
        // ship.
        var floor = stage.Plan.HeightAt(Stern) - 7;
        for (var place = Stern + 70; place < Bow - 50; place += 62)
        {
            // In the middle of the ship the track swings to the right, so there is more room on its left.
            var wide = MathF.Abs(place - (Stern + Bow) / 2) < 110;
            // The step of 62 matches the divisor, so each container takes the next model: place
            // 2470 gives index 3 and 2532 gives 4. The barrel goes on the side opposite the
            // container.
            Put(s_containers[(int)place / 62 % 6], place, wide ? -100 : 82, floor, 0, 1.1f, s_large);
            Put("Barrel", place + 20, wide ? 52 : -54, floor, 0, 1.5f, s_small);
        }

        var (stern, bow) = (stage.Point(Stern), stage.Point(Bow));
        var sweep = new Sweep(stage.Plan, "Deck", Surface.Chalk) { Step = 16 };
        return sweep.Level(
            Stern + 4,
            Bow - 4,
            place =>
            {
                // Measures how far the track strays sideways from the straight line between the
                // doors. Subtracting it from both edges keeps the deck in line with the ship: it
                // spans -72 to 122 at the doors, and -102 to 92 where the swing is 30.
                var swing = Vector3.Dot(
                    stage.Point(place) - stern,
                    Vector3.Cross(Vector3.UnitY, Vector3.Normalize(bow - stern))
                );
                return
                [
                    new(-72 - swing, floor, sweep.Checker(place, 0, s_plank, s_darkPlank)),
                    new(122 - swing, floor, s_plank),
                ];
            }
        );
    }

    /// <summary>A flat boat with a load of containers.</summary>
    private Mesh Barge(float place, float side)
    {
        const float Top = SeaLevel + 9;
        // Four stacks, set well inside a hull that is 140 long and 84 wide at the top.
        foreach (var (along, across) in ((float, float)[])[(-28, -16), (-28, 16), (28, -16), (28, 16)])
        {
            AddCargo(place + along, side + across, Top);
        }

        return new Sweep(stage.Plan, "Barge", Surface.Gloss) { HasEnds = true }.Level(
            place - 70,
            place + 70,
            _ =>
                [
                    new(side - 36, 0, s_blue),
                    new(side - 42, Top, s_white),
                    new(side + 42, Top, s_blue),
                    new(side + 36, 0, s_blue),
                ]
        );
    }

    private void AddBoats()
    {
        var boats = new Crop { SeenFrom = 1500, Radius = 0 };
        var number = 0;
        for (var place = 90f; place < stage.Plan.Length; place += 170, number++)
        {
            // The quay spans the start, so the end of the lap counts as well: QuayFrom is negative
            // and marks the last 400. Boats there lie parallel to the track, 32 off the quay's
            // edge, while the others drift at varying angles on alternating sides.
            var isAtQuay = place < QuayTo || place > stage.Plan.Length + QuayFrom;
            var side = isAtQuay ? WaterSide + 32 : (number % 2 == 0 ? 1 : -1) * (215 + 60 * Noise.Hash(number, 4));
            Put(s_boats[number / 2 % 2], place, side, SeaLevel, isAtQuay ? 0 : number * 67, 1.5f, boats);
        }
    }

    private void Put(string model, float place, float side, float height, float angle, float size, Crop crop)
    {
        // Dropping the vertical part of the direction keeps props upright where the track slopes.
        // The angle is relative to the track, so 0 faces along it.
        var turn = Rotations.Look(stage.Plan.At(place).Forward with { Y = 0 }) * Rotations.FromEuler(0, angle, 0);
        plants.Put(model, stage.Point(place, side) with { Y = height }, turn, size, crop);
    }
}
