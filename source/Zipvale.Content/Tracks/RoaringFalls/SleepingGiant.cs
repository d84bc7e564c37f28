using System.Numerics;
using Zipvale.Content.Landscape;
using Zipvale.Content.Trains;
using Zipvale.Engine;

namespace Zipvale.Content.Tracks.RoaringFalls;

/// <summary>A giant asleep in the cliff. Trains tickle him in his ears, and make him sneeze in his nose.</summary>
internal sealed class SleepingGiant(Stage stage, Transform land)
{
    public const float Middle = 1124;
    public const float LeftEar = 970;
    public const float RightEar = 1278;

    private static readonly Vector3 s_nostril = new(44, 62, 150);

    /// <summary>Where he lies: his front is +z, and his ears lie along x.</summary>
    private Transform _bed = null!;

    public void Add()
    {
        _bed = new SceneObject("Sleeping giant", land).Transform;
        _bed.SetPositionAndRotation(new Vector3(Valley.Giant.X, 0, Valley.Giant.Y), Rotations.FromEuler(0, 180, 0));
        var head = new SceneObject("Head", _bed).Transform;

        // Does not call `stage.Add`, which would let the mouth move as it usually does. Here it has a clip of its own.
        var giant = SceneObject.Copy(Resources.Require<SceneObject>("Models/Scenery/Giant"), head);
        (giant.Name, giant.Transform.LocalScale) = ("Giant", new Vector3(Planting.ModelScale));

        AddSnoring(head);
        AddDreams();
        AddSmile(head);
        if (stage.Events.IsReversed)
        {
            AddSneeze();
        }
    }

    private void AddSnoring(Transform head)
    {
        var bubble = stage
            .Add("Bubble", head, s_nostril with { X = s_nostril.X * 1.5f }, scale: 0.8f, seenFrom: 1400)
            .Transform;
        bubble.LocalEulerAngles = new Vector3(60, 50, 0);
        bubble.ScaleTo(Planting.ModelScale * 2.8f, 1.6f).SetEase(Ease.InOutSine).SetLoops(-1, LoopKind.BackAndForth);
        stage.Events.Loop("RoaringFalls_Snoring", LeftEar, RightEar);
    }

    /// <summary>Inside his head he hums, dreams of stars and counts sheep.</summary>
    private void AddDreams()
    {
        Sparks.Add(
            _bed,
            "Dreams",
            new Vector3(0, 92, 0),
            static stars =>
            {
                stars.ShowParticle("GoldStar", light: 0.2f);
                (stars.PlaysOnActivation, stars.Rate, stars.MaxParticles, stars.Lifetime) = (true, 16, 48, (2, 3));
                (stars.Shape, stars.BoxSize, stars.Speed) = (EmitterShape.Box, new Vector3(260, 34, 84), (-3, 3));
                (stars.MinSize, stars.MaxSize, stars.Spin) = (new Vector3(4), new Vector3(9), (-70, 70));
                (stars.SizeOverLife, stars.MaxDistance) = (new Curve((0, 0), (0.3f, 1), (0.7f, 1), (1, 0)), 500);
            }
        );
        for (var i = 0; i < 4; i++)
        {
            var side = i % 2 == 0 ? -1 : 1;
            var dream = stage.Mark("Dream", Middle - 75 + i * 50, side * 39, 14);
            var sheep = stage.Add("CloudSheep", dream, scale: 0.9f, seenFrom: 400).Transform;
            sheep.LocalEulerAngles = new Vector3(0, 180 + side * stage.Events.Direction * 30, 0);
            sheep.MoveLocalYTo(16, 0.7f + i * 0.09f).SetEase(Ease.OutQuad).SetLoops(-1, LoopKind.BackAndForth);
        }

        stage.Events.Sound("RoaringFalls_GiantHum", stage.Events.Before(Middle, 90));
    }

    /// <summary>A broad grin and a giggle that shakes his head, as the train comes out of his other ear.</summary>
    private void AddSmile(Transform head)
    {
        const float Seconds = 4;
        var smile = new AnimationClip("Smile", Seconds)
            .Scale(
                "Giant/Mouth",
                (0, Vector3.One),
                (0.5f, new Vector3(1.22f, 1.7f, 1)),
                (3.2f, new Vector3(1.22f, 1.7f, 1)),
                (Seconds, Vector3.One)
            )
            .Move("Giant/Mouth", MouthAt((0, 0), (0.5f, 1), (3.2f, 1), (Seconds, 0)))
            .Scale("Giant", Keys.Along(0, Seconds, 40, Giggle));
        stage.Act(head, smile, stage.Events.After(Middle, 30));

        (float, Vector3)[] MouthAt(params (float Time, float Share)[] keys)
        {
            var rest = head.Find("Giant/Mouth")!.LocalPosition;
            return Array.ConvertAll(keys, key => (key.Time, rest + new Vector3(0, 0.2f, 1.2f) * key.Share));
        }

        static Vector3 Giggle(float share) =>
            new Vector3(1, 1 - MathF.Abs(MathF.Sin(share * MathF.PI * 10)) * 0.025f * (1 - share), 1)
            * Planting.ModelScale;
    }

    /// <summary>He draws breath while the train climbs, and sneezes as it reaches the top.</summary>
    private void AddSneeze()
    {
        const float Tickle = 3760;

        // Seconds from the start of the sound to the sneeze.
        const float Blast = 2;

        // His head changes its width and depth, but hardly its height, because the rails lie on it.
        var sneeze = new AnimationClip("Sneeze", Blast + 1.3f).Scale(
            "Head",
            (0, Vector3.One),
            (0.5f, new Vector3(0.95f, 1.01f, 0.98f)),
            (0.8f, Vector3.One),
            (Blast - 0.1f, new Vector3(0.9f, 1.03f, 0.95f)),
            (Blast + 0.05f, new Vector3(1.16f, 0.86f, 1.12f)),
            (Blast + 0.3f, new Vector3(0.95f, 1.02f, 0.97f)),
            (Blast + 0.6f, new Vector3(1.06f, 0.95f, 1.03f)),
            (Blast + 1.3f, Vector3.One)
        );
        stage.Act(_bed, sneeze, Tickle);
        foreach (var side in (float[])[-1, 1])
        {
            var (nostril, way) = (s_nostril with { X = side * s_nostril.X }, new Vector3(side * 0.8f, 0.15f, 0.7f));
            var puffs = Bursts.Pieces(_bed, "SteamPuff", 22, 34, 260).From(nostril, way).After(Blast);
            var leaves = Bursts
                .Pictures(_bed, "Leaf", 30, 20, 380, new Gradient(Color.FromHex("3E9E58"), Color.FromHex("C5E85A")))
                .From(nostril, way)
                .After(Blast);
            (puffs.Angle, puffs.Drag, puffs.Gravity, leaves.Angle) = (24, 1.6f, new Vector3(0, 20, 0), 34);
            stage.Burst(Tickle, puffs, leaves);
        }

        stage.Events.Sound("RoaringFalls_GiantSneeze", Tickle);
    }
}
