using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Tracks;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>The title: two big buttons before the start gate of a valley in the sun.</summary>
[SceneName("MainMenu")]
internal sealed class TitleScene : SceneRecipe
{
    /// <summary>Where the gate stands along the track, and how far before it one looks at it.</summary>
    private const float Gate = 260;
    private const float Away = 150;

    private static readonly string[] s_models =
    [
        "StartArch",
        "House1",
        "House2",
        "House3",
        "TreeGreen1",
        "TreeGreen2",
        "TreeMint1",
        "TreeMint2",
        "TreeAmber1",
        "Pine1",
        "Pine2",
        "BushGreen",
        "BushMint",
        "FlowersWhite",
        "FlowersPink",
        "FlowersPurple",
        "Grass1",
        "Cloud1",
        "Cloud2",
        "Cloud3",
    ];

    /// <summary>Begins to read the models beside the frames, so that the scene comes without a halt.</summary>
    public static void Prepare()
    {
        foreach (var model in s_models)
        {
            Resources.LoadAsync<SceneObject>("Models/Scenery/" + model);
        }
    }

    protected override void Build()
    {
        var screen = new SceneObject("MainMenu", typeof(View)).Transform;
        PictureButton.Add(screen, "OnePlayer", -200, -126, "GO_TO_PLAYER_SELECTION");
        PictureButton.Add(screen, "TwoPlayers", 200, -126, "GO_TO_TWO_PLAYER_SELECTION");
        PictureButton.Add(screen, "Collection", -554, -234, "GO_TO_CARD_COLLECTION");
        PictureButton.Add(screen, "Settings", -592, 296, "GO_TO_SETTINGS");
        PictureButton.Add(screen, "Hub", 590, 292, "GO_TO_LANDING_PAGE");
        BuildLandscape(new SceneObject("Landscape"));
    }

    private static void BuildLandscape(SceneObject landscape)
    {
        var parent = landscape.Transform;
        var air = new SceneObject("Air", parent).AddComponent<Atmosphere>();
        (air.FogStart, air.FogEnd) = (500, 4600);
        var sun = new SceneObject("Sun", parent).AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(48, 215, 0);
        sun.ShadowDistance = 620;

        var plan = TrackPlans.Meadow;
        var track = new TrackMap(plan);
        var terrain = new Terrain(track, new Soil());
        foreach (var ground in terrain.Build())
        {
            var piece = new SceneObject("Ground", parent);
            piece.AddComponent<MeshFilter>(filter => filter.SharedMesh = ground);
            piece.AddComponent<MeshRenderer>(renderer => renderer.SharedMaterial = Material.Lit);
        }

        foreach (var _ in new Railway(new TrackLayer(plan, parent)).Build()) { }

        Plant(new Planting(track, terrain, parent));
        AddCamera(plan, parent);
        landscape.SetLayerOfTree(GameLayers.Landscape);
    }

    private static void Plant(Planting plants)
    {
        plants.Place("StartArch", Gate, 0, 90, 1, 20);
        plants.Place("House1", 205, 92, 30, 1.3f, 50);
        plants.Place("House2", 250, 150, 20, 1.5f, 60);
        plants.Scatter(
            new Crop("TreeGreen1", "TreeGreen2", "TreeMint1", "TreeMint2", "TreeAmber1")
            {
                Spacing = 62,
                Radius = 17,
                Scale = 1.25f,
            },
            static (at, distance) =>
                (Noise.Soft(at / 190, 31) > 0.42f ? 0.95f : 0.2f) * (1 - Interpolation.InverseLerp(250, 900, distance))
        );
        plants.Scatter(
            new Crop("FlowersWhite", "FlowersPink", "FlowersPurple")
            {
                Spacing = 9,
                From = 41,
                Reach = 100,
                Radius = 0,
                DriftSize = 70,
                Tilt = 1,
                SeenFrom = 520,
                Salt = 60,
            },
            static (at, distance) =>
                (Noise.Soft(at / 55, 61) > 0.45f ? 0.85f : 0.06f) * (1 - Interpolation.InverseLerp(60, 100, distance))
        );
    }

    private static void AddCamera(TrackPlan plan, Transform parent)
    {
        var camera = new SceneObject("Camera", parent);
        camera.AddComponent<Camera>(static camera =>
        {
            camera.FieldOfView = 42;
            (camera.Near, camera.Far) = (4, 6000);
            (camera.Depth, camera.LayerMask) = (0, 1 << GameLayers.Landscape);
        });
        camera.Transform.Position = plan.At(Gate - Away).Beside(0) + new Vector3(0, 46, 0);
        camera.Transform.LookAt(plan.At(Gate).Beside(0) + new Vector3(0, 50, 0));
    }
}
