/*
 * Defines the grass and flowers beside the track as pairs: a `Crop` with its settings, and a
 * function that gives the density at a point from its position and distance. Both densities fade
 * to 0 exactly at the crop's `Reach`, so the planting has no hard edge.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Landscape;

/// <summary>What grows close to the rails wherever there is a meadow.</summary>
internal static class RoadsidePlants
{
    public static readonly string[] AllFlowers =
    [
        "FlowersWhite",
        "FlowersPink",
        "FlowersRed",
        "FlowersPurple",
        "FlowersYellow",
    ];

    /// <summary>
    /// Density falls from 0.6 at a distance of 60 to 0 at 130; at 95 it is 0.3.
    /// </summary>
    public static (Crop Crop, Func<Vector2, float, float> Density) Grass =>
        (
            new Crop("Grass1", "Grass2")
            {
                Spacing = 11,
                From = 41,
                Reach = 130,
                Radius = 0,
                Tilt = 1,
                SeenFrom = 420,
                Salt = 70,
                Tier = PropGroupController.ePropTier.Tier3,
            },
            static (_, distance) => 0.6f * (1 - Interpolation.InverseLerp(60, 130, distance))
        );

    /// <summary>Beds of one kind each, with a few single flowers between them.</summary>
    public static (Crop Crop, Func<Vector2, float, float> Density) Flowers(string[] models) =>
        (
            new Crop(models)
            {
                Spacing = 9,
                From = 42,
                Reach = 100,
                Radius = 0,
                DriftSize = 70,
                Tilt = 1,
                SeenFrom = 520,
                Salt = 60,
                Tier = PropGroupController.ePropTier.Tier1,
            },
            static (at, distance) =>
                (Noise.Soft(at / 55, 61) > 0.45f ? 0.85f : 0.06f) * (1 - Interpolation.InverseLerp(60, 100, distance))
        );
}
