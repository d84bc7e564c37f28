/*
 * Pairs each crop of the valley with a function that gives its density at a point, and
 * RoaringFallsTrack hands the table to its base class as Growth. The functions weigh noise, the
 * cliff, the shore or the distance, and a few are constant or come ready-made from RoadsidePlants.
 * All entries but the reeds pass through OnLand, which turns the density to zero wherever
 * Valley.IsFertile says no.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using static Zipvale.Game.PropGroupController;

namespace Zipvale.Content.Tracks.RoaringFalls;

/// <summary>What grows and lies about: round trees, big leaves, reeds along the shores, logs and red rocks.</summary>
internal static class RoaringFallsPlants
{
    /// <summary>
    /// Trees thin out between distances 250 and 900: at 575 the factor is 0.5, so a grove's 0.9
    /// becomes 0.45 and the 0.2 between groves becomes 0.1. The reeds skip OnLand, so IsFertile is
    /// not asked for them. All three of their own conditions must hold instead, and a point 12 or
    /// more from the shore gets 0.
    /// </summary>
    public static readonly (Crop Crop, Func<Vector2, float, float> Density)[] All =
    [
        OnLand(
            (
                new Crop("TreeGreen1", "TreeMint1", "TreeGreen3", "TreeMint2")
                {
                    Spacing = 70,
                    From = 75,
                    Radius = 19,
                    Scale = 1.5f,
                },
                static (at, distance) =>
                    (Noise.Soft(at / 190, 31) > 0.45f ? 0.9f : 0.2f)
                    * (1 - Interpolation.InverseLerp(250, 900, distance))
            )
        ),
        OnLand(
            (
                new Crop("RedRock1", "RedRock2")
                {
                    Spacing = 66,
                    From = 74,
                    Reach = 600,
                    Radius = 20,
                    Scale = 1.15f,
                    SizeSpread = 0.8f,
                    SeenFrom = 1300,
                    Salt = 40,
                    Tier = ePropTier.Tier1,
                },
                static (at, _) => Valley.BehindCliff(at) is > -90 and < 0 ? 0.9f : 0.13f
            )
        ),
        OnLand(
            (
                new Crop("BigLeaves1")
                {
                    Spacing = 46,
                    From = 60,
                    Reach = 200,
                    Radius = 13,
                    SeenFrom = 700,
                    Salt = 50,
                    Tier = ePropTier.Tier1,
                },
                static (at, _) => Noise.Soft(at / 90, 51) > 0.5f ? 0.7f : 0.15f
            )
        ),
        OnLand(
            (
                new Crop("Log")
                {
                    Spacing = 120,
                    From = 66,
                    Reach = 240,
                    Radius = 18,
                    Tilt = 1,
                    SeenFrom = 700,
                    Salt = 55,
                    Tier = ePropTier.Tier2,
                },
                static (_, _) => 0.3f
            )
        ),
        (
            new Crop("Reeds1")
            {
                Spacing = 13,
                From = 62,
                Reach = 220,
                Radius = 0,
                Scale = 1.1f,
                SeenFrom = 480,
                Salt = 45,
                Tier = ePropTier.Tier2,
            },
            static (at, _) =>
                Valley.FromShore(at) is > -6 and < 12 && Noise.Soft(at / 60, 46) > 0.5f && Valley.BehindCliff(at) < -26
                    ? 0.7f
                    : 0
        ),
        OnLand(RoadsidePlants.Flowers(["FlowersPink", "FlowersWhite", "FlowersPurple"])),
        OnLand(RoadsidePlants.Grass),
    ];

    /// <summary>
    /// Keeps the crop and wraps its density. IsFertile is asked first, so barren ground gives 0
    /// without running the inner function. The pair is a single parameter, so that ready-made pairs
    /// such as RoadsidePlants.Grass can be passed straight in.
    /// </summary>
    private static (Crop, Func<Vector2, float, float>) OnLand(
        (Crop Crop, Func<Vector2, float, float> Density) plants
    ) => (plants.Crop, (at, distance) => Valley.IsFertile(at) ? plants.Density(at, distance) : 0);
}
