using System.Collections;
using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Tracks;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens;

/// <summary>
/// What lies behind the title: the village street with the start gate that bears the game's name, where trains come by.
/// The camera looks against their direction, to show their faces.
/// </summary>
internal sealed class TitleValley(SceneObject root)
{
    /// <summary>The camera's distance from the gate, and its angle to the track there, in degrees.</summary>
    private const float Away = 145;
    private const float Aslant = 45;

    private static readonly TrackPlan s_plan = new(
        new Stretch("Over the hills") { Straight = 420, Height = 16 },
        new Stretch("Orchard bend")
        {
            Turn = -75,
            Radius = (190, 190),
            Height = 16,
            Lean = 5,
        },
        new Stretch("Village street") { Straight = 190, Height = 16 },
        new Stretch("Before one's feet")
        {
            Turn = Aslant,
            Radius = (60, 60),
            Height = 16,
        },
        new Stretch("Away") { Straight = 200, Height = 16 }
    )
    {
        IsOpen = true,
    };

    /// <summary>Where the gate stands along the track, and where the nearer train stops.</summary>
    private static readonly float s_gate = s_plan.StartOf(3) - 15;
    private static readonly float s_stop = s_plan.StartOf(4);

    private static readonly string[] s_trees = ["TreeGreen1", "TreeGreen2", "TreeMint1", "TreeMint2", "TreeAmber1"];
    private static readonly string[] s_flowers = ["FlowersWhite", "FlowersPink", "FlowersPurple"];

    private static readonly TrackMap s_track = new(s_plan);
    private static readonly Terrain s_terrain = new(s_track, new Soil());

    /// <summary>The ground's meshes, built on a worker thread and cached for each time the title opens.</summary>
    private static readonly Lazy<Task<Mesh[]>> s_ground = new(static () => Task.Run(static () => s_terrain.Build()));

    /// <summary>The direction from the camera to the gate.</summary>
    private readonly Vector3 _ahead = Vector3.Transform(-s_plan.At(s_gate).Forward, Rotations.FromEuler(0, Aslant, 0));

    /// <summary>
    /// Starts to build the ground and to load the models on worker threads, so that the scene opens without a stutter.
    /// </summary>
    public static void Prepare()
    {
        _ = s_ground.Value;
        foreach (var engine in (string[])["Voren", "Orlette.far"])
        {
            Resources.LoadAsync<SceneObject>("Models/Trains/" + engine);
        }

        foreach (var model in (string[])["StartArch", "House1", "House3", "Cloud1", "Cloud2", "Cloud3"])
        {
            Resources.LoadAsync<SceneObject>("Models/Scenery/" + model);
        }

        foreach (var model in (string[])[.. s_trees, .. s_flowers])
        {
            Resources.LoadAsync<Mesh>("Models/Scenery/" + model);
            Resources.LoadAsync<Mesh>($"Models/Scenery/{model}.far");
        }
    }

    /// <summary>The valley's camera; set when the valley is built.</summary>
    public Camera Camera { get; private set; } = null!;

    public IEnumerator BuildInSteps()
    {
        AddAir();
        yield return s_ground.Value;
        foreach (var ground in s_ground.Value.Result)
        {
            Ground.Show(ground, root.Transform);
            yield return null;
        }

        foreach (var _ in new Railway(new TrackLayer(s_plan, root.Transform)).Build())
        {
            yield return null;
        }

        var plants = new Planting(s_track, s_terrain, root.Transform);
        Plant(plants);
        yield return null;
        foreach (var _ in plants.Show())
        {
            yield return null;
        }

        for (var i = 0; i < 9; i++)
        {
            AddCloud(i);
        }

        AddTrain("Voren", "", Lane.Left, s_stop, 16);
        AddTrain("Orlette", ".far", Lane.Right, s_gate - 210, 6);
        Camera = AddCamera();
        root.SetLayerOfTree(GameLayers.Landscape);
    }

    private void AddAir()
    {
        var air = new SceneObject("Air", root.Transform).AddComponent<Atmosphere>();
        (air.FogStart, air.FogEnd) = (500, 4600);
        var sun = new SceneObject("Sun", root.Transform).AddComponent<Light>();
        sun.Transform.Rotation = Rotations.Look(_ahead) * Rotations.FromEuler(46, 40, 0);
        sun.ShadowDistance = 620;
    }

    private void Plant(Planting plants)
    {
        var gate = plants.Place("StartArch", s_gate, 0, 90, 1, 20)!;
        // Turns the gate a little towards the camera.
        gate.Transform.Rotate(new Vector3(0, Aslant * 0.6f, 0));
        ScreenParts.AddPicture(gate.Transform, "Backgrounds/Name", 7.4f, 1.7f).Transform.LocalPosition = new Vector3(
            0,
            8.4f,
            -0.6f
        );
        plants.Place("House1", s_gate + 8, -124, -15, 1.4f, 50);
        plants.Place("House3", s_gate, -230, -15, 1.4f, 60);
        plants.Scatter(
            new Crop(s_trees)
            {
                Spacing = 62,
                Radius = 17,
                Scale = 1.25f,
            },
            static (at, distance) =>
                (Noise.Soft(at / 190, 31) > 0.42f ? 0.95f : 0.2f) * (1 - Interpolation.InverseLerp(250, 900, distance))
        );
        plants.Scatter(RoadsidePlants.Flowers(s_flowers));
    }

    private void AddCloud(int number)
    {
        var template = Resources.Load<SceneObject>($"Models/Scenery/Cloud{number % 3 + 1}");
        if (template == null)
        {
            return;
        }

        // The clouds are spread over the camera's view, and drift slowly sideways.
        var across = Vector3.Cross(Vector3.UnitY, _ahead);
        var distance = 700 + Noise.Hash(number, 1) * 900;
        var cloud = SceneObject.Copy(template, root.Transform);
        cloud.Transform.Position =
            s_plan.At(s_gate).Position
            + _ahead * distance
            + across * (distance * ((number - 4) * 0.2f + Noise.Hash(number, 4) * 0.1f))
            + Vector3.UnitY * (distance * (0.16f + Noise.Hash(number, 2) * 0.2f));
        cloud.Transform.LocalScale = new Vector3(distance * (0.034f + Noise.Hash(number, 3) * 0.022f));
        cloud.Transform.Rotation = Rotations.Look(_ahead);
        cloud.GetComponentInChildren<MeshRenderer>().OrNull()?.CastsShadow = false;
        cloud.Transform.MoveBy(across * 400, 160).SetLoops(-1, LoopKind.BackAndForth);
    }

    private void AddTrain(string engine, string look, Lane lane, float stop, float stay) =>
        TitleTrain.Add(
            root.Transform,
            engine,
            look,
            train =>
            {
                (train._plan, train._lane) = (s_plan, lane);
                (train._from, train._stop, train._end) = (0, stop, s_stop + 150);
                train._stay = stay;
            }
        );

    private Camera AddCamera()
    {
        var camera = new SceneObject("Camera", root.Transform);
        var lens = camera.AddComponent<Camera>(static camera =>
        {
            // Screens narrower than 16:9 show the same width as a 16:9 screen, so that the trains stay in view.
            var narrowness = Math.Clamp(16f / 9 * Screen.Height / Screen.Width, 1, 4f / 3);
            camera.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(0.384f * narrowness));
            (camera.Near, camera.Far) = (4, 6000);
            (camera.Depth, camera.LayerMask) = (0, 1 << GameLayers.Landscape);
        });
        camera.AddComponent<ManagedCamera>(static managed => managed.CameraName = "TitleCamera");
        var gate = s_plan.At(s_gate).Position;
        camera.Transform.Position = gate - _ahead * Away + new Vector3(0, 40, 0);
        camera.Transform.LookAt(gate + new Vector3(0, 34, 0));
        return lens;
    }
}
