/*
 * Pairs each kind of crop with a function that gives its density at a point of the ground. The
 * track scene returns the list as its Growth. Noise over the position decides where groves, pines
 * and bushes gather, while mushrooms keep an even density.
 */
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>What grows beside the track: groves of round trees, flowers near the rails, mushrooms in between.</summary>
internal static class FunnelTunnelPlants
{
    /// <summary>
    /// The divisor of the position sets how broad the patches are: 260 spreads the pines wider than
    /// 80 does the bushes. The round trees also thin out with distance: in a grove the density is
    /// 0.95 up to 250, 0.475 at 575 and 0 from 900.
    /// </summary>
    public static readonly (Crop Crop, Func<Vector2, float, float> Density)[] All =
    [
        (
            new Crop("TreeGreen1", "TreeMint1", "TreeAmber1", "TreeGreen3", "TreeAmber2")
            {
                Spacing = 62,
                Radius = 17,
                Scale = 1.25f,
            },
            static (at, distance) =>
                (Noise.Soft(at / 190, 31) > 0.42f ? 0.95f : 0.2f) * (1 - Interpolation.InverseLerp(250, 900, distance))
        ),
        (
            new Crop("Pine1", "Pine3")
            {
                Spacing = 75,
                From = 120,
                Reach = 1100,
                Scale = 1.4f,
                Salt = 40,
                Tier = PropGroupController.ePropTier.Tier2,
            },
            static (at, _) => Noise.Soft(at / 260, 41) > 0.6f ? 0.8f : 0.05f
        ),
        (
            new Crop("BushGreen", "BushMint", "BushAmber")
            {
                Spacing = 44,
                From = 52,
                Reach = 420,
                Radius = 7,
                Salt = 50,
                Tier = PropGroupController.ePropTier.Tier2,
            },
            static (at, _) => Noise.Soft(at / 80, 51) > 0.55f ? 0.5f : 0.1f
        ),
        (
            new Crop("MushroomsRed", "MushroomsBlue")
            {
                Spacing = 70,
                From = 48,
                Reach = 110,
                Radius = 7,
                Scale = 1.2f,
                SeenFrom = 600,
                Salt = 55,
                Tier = PropGroupController.ePropTier.Tier1,
            },
            static (_, _) => 0.35f
        ),
        RoadsidePlants.Flowers(RoadsidePlants.AllFlowers),
        RoadsidePlants.Grass,
    ];
}
