using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game.Tests.Races;

namespace Zipvale.Game.Tests.WholeGame;

/// <summary>
/// Tests that children see their trains on the whole track: within the view, and with nothing in front of the face.
/// Long tests run with "-explicit only".
/// </summary>
public sealed class TrainInPictureTests(ITestOutputHelper output) : RealRaceTest
{
    private const int FramesBetweenLooks = 6;

    /// <summary>
    /// How far a camera may be from its train. From farther away, the train is too small on half a screen.
    /// </summary>
    private const float FarthestView = 130;

    /// <summary>Particles of this size hide a whole train.</summary>
    private const float TrainSize = 30;

    /// <summary>Objects that may hide a train, because they only fly past in a joke or a boost.</summary>
    private static readonly string[] s_passing =
    [
        "SnowRing",
        "Pane",
        "Armour",
        "Beaver",
        "Gull",
        "Octopus",
        "BoostVFX",
    ];

    private readonly SightLines _sight = new();
    private readonly Dictionary<TrainController, (string Name, int Frames)> _views = [];

    public static TheoryData<string> Tracks =>
        ["Race", "DaringDocks", "ChillyCastle", "ChillyCastleReversed", "RoaringFalls", "RoaringFallsReversed"];

    public static TheoryData<string, bool, float> LongRides =>
        new MatrixTheoryData<string, bool, float>(Tracks.Select(static row => row.Data), [false, true], [2, 5]);

    [Theory]
    [InlineData("Race")]
    [InlineData("DaringDocks")]
    [InlineData("ChillyCastle")]
    public void TwoChildrenWhoDriveAbreastSeeTheirTrains(string showcase)
    {
        StartRaceForTwo(showcase, QualityTier.High);
        Ride([Child, Rival], tapsPerSecond: 5, boosts: false);
    }

    [Theory(Explicit = true)]
    [MemberData(nameof(LongRides))]
    public void TwoChildrenWhoBoostSeeTheirTrains(string showcase, bool boosts, float tapsPerSecond)
    {
        StartRaceForTwo(showcase, QualityTier.High);
        Ride([Child, Rival], tapsPerSecond, boosts);
    }

    [Theory(Explicit = true)]
    [MemberData(nameof(Tracks))]
    public void AChildWhoFallsBehindAnotherSeesItsTrain(string showcase)
    {
        StartRaceForTwo(showcase, QualityTier.High);
        Ride([Child, Rival], tapsPerSecond: 5, boosts: true, secondTapsPerSecond: 4);
    }

    [Theory(Explicit = true)]
    [MemberData(nameof(LongRides))]
    public void AChildAloneSeesItsTrain(string showcase, bool isOnTheRight, float tapsPerSecond)
    {
        // The lane is chosen at random.
        for (var seed = 1; seed == 1 || Run.TrainsOnTracksSwitched != isOnTheRight; seed++)
        {
            QuitGame();
            Dice.Seed(seed);
            OpenVersusScreen(showcase);
            WaitForPhase(eRaceStateId.RACING);
        }

        Ride([Child], tapsPerSecond, boosts: true);
    }

    [Theory(Explicit = true)]
    [MemberData(nameof(Tracks))]
    public void AChildSeesItsTrainInFlames(string showcase)
    {
        OpenVersusScreen(showcase);
        Run.TrainData1 = Run.TrainCollection.FindById(GameEnums.eTrainIDs.PELDOR);
        WaitForPhase(eRaceStateId.RACING);
        Ride([Child], tapsPerSecond: 5, boosts: true);
    }

    private void Ride(TrainController[] trains, float tapsPerSecond, bool boosts, float? secondTapsPerSecond = null)
    {
        var (looks, faults) = (0, new List<string>());
        for (var frame = 0; Phase != "END"; frame++)
        {
            Assert.True(frame < 60 * 180, Situation);
            Hold(frame % (int)(60 / tapsPerSecond) == 0, Key.A);
            Hold(frame % (int)(60 / (secondTapsPerSecond ?? tapsPerSecond)) == 0, Key.L);
            Hold(boosts && frame % 60 == 1, Key.W, Key.I);
            Play();
            faults.AddRange(trains.Select(FindFlash).OfType<string>());
            if (frame % FramesBetweenLooks == 0)
            {
                looks += trains.Length;
                faults.AddRange(trains.Select(FindFault).OfType<string>());
            }
        }

        output.WriteLine($"{faults.Count} of {looks} pictures");
        Assert.Empty(faults);
    }

    private static void Hold(bool isHeld, params Key[] keys) => Array.ForEach(keys, isHeld ? KeyDown : KeyUp);

    private static Camera CameraOf(TrainController train) =>
        GameSceneServices
            .Instance!.GameCamerasController.GetPlayerCamerasController(train.Vehicle)!
            .CameraStateMachine!.PlayerCamera;

    /// <summary>Returns a fault if the camera has just left a view that lasted at most three frames, or null.</summary>
    private string? FindFlash(TrainController train)
    {
        var name = CameraOf(train).GetComponent<CameraBrain>()!.Live!.Name;
        var (last, frames) = _views.GetValueOrDefault(train, (name, 100));
        _views[train] = (name, name == last ? frames + 1 : 1);
        return name == last || frames > 3 ? null : $"{last} for {frames} frames after {train.TotalDistance:0}";
    }

    private string? FindFault(TrainController train)
    {
        var camera = CameraOf(train);
        var view = camera.GetComponent<CameraBrain>()!.Live!;
        var model = train.TrainVisual!.GetComponentInChildren<TrainFace>()!.Transform;
        var turn = Quaternion.Dot(model.Rotation, train.Transform.Rotation);

        // Views without FollowZoom are there for a joke, not for the train, and a trick turns the train itself.
        if (view.GetComponent<FollowZoom>() == null || MathF.Abs(turn) < 0.96f)
        {
            return null;
        }

        var parts = model.SceneObject.GetComponentsInChildren<MeshRenderer>();
        var isFromBehind = Vector3.Dot(camera.Transform.Position - model.Position, train.Transform.Forward) < 0;
        var shown = parts
            .Where(part => isFromBehind || part.Name.StartsWith("Eye") || part.Name.StartsWith("Mouth"))
            .Select(static part => part.Bounds.Center)
            .ToArray();
        var isFramed = shown.All(point => camera.WorldToViewport(point) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 });
        var isLost = Run.IsTwoPlayers && Vector3.Distance(camera.Transform.Position, model.Position) > FarthestView;
        var fault =
            !isFramed ? "the edge"
            : isLost ? "the distance"
            : FindGlare(camera, train, shown)
                ?? FindFlames(camera, shown)
                ?? (isFromBehind ? null : _sight.FindObstacle(camera, shown, parts));
        return fault == null || s_passing.Any(fault.Contains)
            ? null
            : $"{view.Name} after {train.TotalDistance:0} on the {train.RaceLane!.TrackSide} lane: {fault}";
    }

    /// <summary>Returns the name of a large effect of the train that hides it, or null. Rings hide nothing.</summary>
    private static string? FindGlare(Camera camera, TrainController train, Vector3[] shown)
    {
        var middle = shown.Aggregate(Vector3.Add) / shown.Length;
        return train
            .TrainVisual!.SceneObject.GetComponentsInChildren<ParticleEmitter>()
            .FirstOrDefault(emitter =>
                emitter is { Count: > 0, IsInWorld: false, FacesCamera: true, Mesh.Name: not "Ring" }
                && emitter.MaxSize.X > TrainSize
                && Vector3.Dot(emitter.Transform.Position - middle, camera.Transform.Forward) + emitter.DepthOffset < 0
            )
            ?.Name;
    }

    /// <summary>
    /// Returns a fault if the flames of either train's fire boost hide most of the points. Other particles are too thin
    /// for that.
    /// </summary>
    private static string? FindFlames(Camera camera, Vector3[] shown)
    {
        var (eye, forward) = (camera.Transform.Position, camera.Transform.Forward);
        var ways = Array.ConvertAll(shown, point => point - eye);
        var hidden = new HashSet<Vector3>();
        foreach (var emitter in Scenes.FindComponents<ParticleEmitter>())
        {
            if (emitter.Transform.Parent.OrNull()?.Name.EndsWith("WheelGroup") != true)
            {
                continue;
            }

            var ownDepth = Vector3.Dot(emitter.Transform.Position - eye, forward);
            foreach (ref readonly var flame in emitter.Particles)
            {
                var offset = Vector3.Transform(flame.Position, emitter.Transform.LocalToWorld) - eye;
                var radius = emitter.SizeFor(flame, Vector3.Dot(offset, forward), ownDepth).X * 0.4f;
                foreach (var way in ways)
                {
                    var share = Vector3.Dot(offset, way) / way.LengthSquared();
                    if (share is > 0 and < 1 && Vector3.Distance(offset, way * share) < radius)
                    {
                        hidden.Add(way);
                    }
                }
            }
        }

        return hidden.Count > shown.Length / 2 ? "flames" : null;
    }
}
