using Zipvale.Content.Landscape;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.FunnelTunnel;

/// <summary>What grows beside the track: groves of round trees, flowers near the rails, mushrooms in between.</summary>
internal static class FunnelTunnelPlants
{
    private static readonly Crop s_trees = new("TreeGreen1", "TreeMint1", "TreeAmber1", "TreeGreen3", "TreeAmber2")
    {
        Spacing = 62,
        Radius = 17,
        Scale = 1.25f,
    };

    private static readonly Crop s_pines = new("Pine1", "Pine3")
    {
        Spacing = 75,
        From = 120,
        Reach = 1100,
        Scale = 1.4f,
        Salt = 40,
    };

    private static readonly Crop s_bushes = new("BushGreen", "BushMint", "BushAmber")
    {
        Spacing = 44,
        From = 52,
        Reach = 420,
        Radius = 7,
        Salt = 50,
    };

    private static readonly Crop s_mushrooms = new("MushroomsRed", "MushroomsBlue")
    {
        Spacing = 70,
        From = 48,
        Reach = 110,
        Radius = 7,
        Scale = 1.2f,
        SeenFrom = 600,
        Salt = 55,
    };

    private static readonly Crop s_flowers = new(
        "FlowersWhite",
        "FlowersPink",
        "FlowersRed",
        "FlowersPurple",
        "FlowersYellow"
    )
    {
        Spacing = 9,
        From = 42,
        Reach = 95,
        Radius = 0,
        DriftSize = 70,
        Tilt = 1,
        SeenFrom = 520,
        Salt = 60,
    };

    private static readonly Crop s_grass = new("Grass1", "Grass2")
    {
        Spacing = 11,
        From = 41,
        Reach = 120,
        Radius = 0,
        Tilt = 1,
        SeenFrom = 420,
        Salt = 70,
    };

    /// <summary>Begins to read the models beside the frames.</summary>
    public static void Prepare()
    {
        Crop[] crops = [s_trees, s_pines, s_bushes, s_mushrooms, s_flowers, s_grass];
        foreach (var model in crops.SelectMany(static crop => crop.Models))
        {
            Resources.LoadAsync<Mesh>("Models/Scenery/" + model);
            Resources.LoadAsync<Mesh>($"Models/Scenery/{model}.far");
        }
    }

    /// <summary>Needs no main thread.</summary>
    public static void Grow(Planting plants)
    {
        plants.Scatter(
            s_trees,
            static (at, distance) =>
                (Noise.Soft(at / 190, 31) > 0.42f ? 0.95f : 0.2f) * (1 - Interpolation.InverseLerp(250, 900, distance))
        );
        plants.Scatter(s_pines, static (at, _) => Noise.Soft(at / 260, 41) > 0.6f ? 0.8f : 0.05f);
        plants.Scatter(s_bushes, static (at, _) => Noise.Soft(at / 80, 51) > 0.55f ? 0.5f : 0.1f);
        plants.Scatter(s_mushrooms, static (_, _) => 0.35f);
        plants.Scatter(
            s_flowers,
            static (at, distance) =>
                (Noise.Soft(at / 55, 61) > 0.45f ? 0.85f : 0.06f) * (1 - Interpolation.InverseLerp(60, 95, distance))
        );
        plants.Scatter(s_grass, static (_, distance) => 0.6f * (1 - Interpolation.InverseLerp(60, 120, distance)));
    }
}
