/*
 * Pairs each crop of models with a function that turns a ground position and a distance into a
 * density, and ChillyCastleTrack hands the table on as its Growth.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.ChillyCastle;

/// <summary>What stands in the snow: woods of firs, a few round trees, ice near the rails.</summary>
internal static class ChillyCastlePlants
{
    /// <summary>
    /// For the firs, soft noise splits the land into woods of 0.9 and clearings of 0.15, and the
    /// second factor thins both from 250 outwards until nothing is left at their Reach of 900. At
    /// 575, halfway, a wood is down to 0.45. The round trees depend on noise alone, and the ice has
    /// the same density throughout.
    /// </summary>
    public static readonly (Crop Crop, Func<Vector2, float, float> Density)[] All =
    [
        (
            new Crop("PineSnow1", "PineSnow2")
            {
                Spacing = 58,
                From = 72,
                Reach = 900,
                Scale = 1.7f,
            },
            static (at, distance) =>
                (Noise.Soft(at / 190, 31) > 0.45f ? 0.9f : 0.15f) * (1 - Interpolation.InverseLerp(250, 900, distance))
        ),
        (
            new Crop("TreeSnow1", "TreeSnow2")
            {
                Spacing = 90,
                From = 80,
                Reach = 600,
                Radius = 17,
                Scale = 1.3f,
                Tier = PropGroupController.ePropTier.Tier2,
                Salt = 40,
            },
            static (at, _) => Noise.Soft(at / 220, 41) > 0.55f ? 0.7f : 0.1f
        ),
        (
            new Crop("IceBlocks1", "CrystalsMint", "IceBlocks2", "CrystalsViolet")
            {
                Spacing = 42,
                From = 54,
                Reach = 150,
                Radius = 9,
                DriftSize = 110,
                SeenFrom = 700,
                Tier = PropGroupController.ePropTier.Tier1,
                Salt = 50,
            },
            static (_, _) => 0.45f
        ),
    ];
}
