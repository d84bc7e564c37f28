/*
 * Sets up a lawn with hills, a camera that forwards touches, and a crowd of models that each
 * perform an act with a sound. Build lists the toys by place, height, turn, sound and act; Add
 * loads each through ToyModels, which also gives it the collider that touches need, and attaches
 * an Acrobat. After that the toys run by themselves, and a touch only starts the act early.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>Paint, brass, snow and shadows in the sun, and eight bars to play a tune on.</summary>
[SceneName("Showcase/Toys", About = "toys on a lawn: touch them all, they hop, turn and play a tune")]
internal sealed class ToysShowcase : SceneRecipe
{
    protected override void Build()
    {
        new SceneObject("Air").AddComponent<Atmosphere>();
        var sun = new SceneObject("Sun").AddComponent<Light>();
        sun.Transform.EulerAngles = new Vector3(46, 30, 0);
        sun.ShadowDistance = 60;
        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(static camera => camera.FieldOfView = 30);
        camera.AddComponent<AudioListener>();
        // Must share the object with the Camera, which it looks up there to turn a pixel into a
        // ray.
        camera.AddComponent<MotionTouches>();
        camera.Transform.Position = new Vector3(0, 6.4f, -17);
        camera.Transform.LookAt(new Vector3(0, 1.5f, 0));
        // The lawn is flat at y 0, the height at which Add sets down the feet of the toys.
        var lawn = new Mesh
        {
            Vertices = [new(-60, 0, -20), new(-60, 0, 20), new(60, 0, 20), new(60, 0, -20)],
            Normals = [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        ToyShapes.Place("Lawn", lawn, "7ED35A", default);
        var hill = ToyShapes.Ball(30);
        // Only a cap shows above the lawn: a radius of 30 with its centre at -26 leaves a hill 4
        // high.
        ToyShapes.Place("Hill", hill, "6CC653", new Vector3(-21, -26, 30));
        ToyShapes.Place("Hill", hill, "74CC58", new Vector3(19, -27, 28));
        ToyShapes.Place("Hill", hill, "5FBB50", new Vector3(0, -25.5f, 42));

        Add("Scenery/House1", -5.6f, 4.5f, 4.2f, 20, "FunnelTunnel_Cuckoo", Acts.Punched);
        Add("Scenery/TreeGreen1", -8.8f, 6, 4.6f, 0, "RoaringFalls_Woodpecker", Acts.Shaken);
        Add("Scenery/TreeAmber1", 8.6f, 6, 4.6f, 0, "RoaringFalls_OwlFamily", Acts.Shaken);
        Add("Scenery/Windmill", 5.4f, 5, 4.8f, -15, "FunnelTunnel_Pinwheels", Acts.Punched);
        Add("Scenery/BalloonRed", 1.9f, 4, 3.2f, 0, "FunnelTunnel_Balloons", Acts.OneAfterAnother);
        Add("Scenery/BalloonBlue", 2.9f, 4.6f, 3.9f, 0, "FunnelTunnel_Balloons", Acts.Together);

        Add("Trains/Voren", -0.4f, 0.4f, 2.9f, -24, "Whistle_Voren", Acts.Overlapping);
        Add("Scenery/Snowman", 3.2f, 0.6f, 2.2f, -10, "ChillyCastle_SnowmanSneeze", Acts.Shaken);
        Add("Scenery/Bell", -3.6f, 0.4f, 1.9f, 10, "FunnelTunnel_Bell", Acts.ThereAndBack);
        Add("Scenery/Cog", 5.4f, 0, 1.7f, -20, "CogCompleted", Acts.Further);
        Add("Scenery/Barrel", -5.8f, 0, 1.6f, 0, "FunnelTunnel_MoleDrum", Acts.AgainAndAgain);

        // Subtracting 4.5, the mean of 1 to 8, centres the bars, from x -4.375 to 4.375. The same
        // number picks a bar's model and its sound, so the two must stay in step.
        for (var i = 1; i <= 8; i++)
        {
            Add(
                $"Scenery/XylophoneBar{i}",
                (i - 4.5f) * 1.25f,
                -4,
                0.27f,
                90,
                $"FunnelTunnel_Sleeper_{i}",
                Acts.Punched
            );
        }
    }

    /// <summary>
    /// Random waits of 1 to 12 seconds and pauses of 9 to 16 keep the toys from moving all at once.
    /// The pause replaces Acrobat's default of 2.2, which would make so many toys restless.
    /// </summary>
    private static void Add(
        string model,
        float x,
        float z,
        float height,
        float turn,
        string sound,
        Func<Transform, Tween> act
    ) =>
        ToyModels
            .Place(model, new Vector3(x, 0, z), height, turn)
            .AddComponent<Acrobat>(toy =>
            {
                (toy._act, toy._sound) = (act, Resources.Load<AudioClip>("Audio/SFX/" + sound));
                (toy._wait, toy._pause) = (Dice.Range(1, 12f), Dice.Range(9, 16f));
            });
}
