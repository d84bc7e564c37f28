using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Tracks;

/// <summary>
/// The cameras that film one lane's train, each named after the state in which it films. Most ride ahead of the train,
/// on the side away from the rival, so that the child sees its face. Offsets are right, up and ahead, seen from the
/// train.
/// </summary>
internal sealed class CameraRig
{
    /// <summary>The vertical field of view in degrees.</summary>
    private const float FieldOfView = 50;

    /// <summary>The field of view of a vista on half a screen, which would otherwise lose most of its width.</summary>
    private const float HalvedVistaFieldOfView = 72;

    /// <summary>Degrees by which a halved vista looks outwards, so that no buttons cover the joke.</summary>
    private const float HalvedVistaLean = 7;

    /// <summary>How far ahead of the nose the cameras ride.</summary>
    private const float Lead = 56;

    /// <summary>How far behind the train those cameras ride that look past it at the track ahead.</summary>
    private const float Trail = 84;

    private static readonly string[] s_segmentNames = ["ONE", "TWO", "THREE", "FOUR", "FIVE"];

    private readonly TrackPlan _plan;
    private readonly float _away;
    private readonly Transform _root;
    private readonly AnimationController _states = new("Cameras");
    private readonly List<FollowZoom> _zooms = [];
    private readonly StateDrivenCamera _source;

    /// <param name="away">The side away from the rival: -1 left, 1 right.</param>
    public CameraRig(TrackPlan plan, string name, float away)
    {
        (_plan, _away) = (plan, away);
        _root = new SceneObject(name).Transform;
        var animator = _root.AddComponent<Animator>();
        _source = _root.AddComponent<StateDrivenCamera>(source =>
        {
            source.Animator = animator;
            source.DefaultBlend = new CameraBlend("", "", Ease.InOutSine, 0.9f);
        });
        Machine = _root.AddComponent<CameraStateMachineController>(machine =>
        {
            (machine._cameraStateMachineAnimator, machine._stateDrivenCamera) = (animator, _source);
            machine._playerCamera = AddPlayerCamera();
            machine._trainFollowTarget = Add("Follow");
            machine._trainLookAtTarget = Add("LookAt");
            machine._trainFrontAnchorTarget = Add("Front");
            machine._trainBackAnchorTarget = Add("Back");
            machine._cameraFovController = _root.AddComponent<CameraFovController>(view => view._camerasFOV = _zooms);
        });
        FilmStartLine();
        FilmRace();
        FilmFinish();
        animator.Controller = _states;
    }

    public CameraStateMachineController Machine { get; }

    private static bool IsHalved =>
        !ApplicationServices.IsInstanceNull && ApplicationServices.Instance.GameStatusService.IsTwoPlayers;

    public List<RacePreviewCameraSegment> FilmFlyBy(Shot[] shots) =>
        [.. shots.Select((shot, index) => Film("PREVIEW_SEGMENT_" + s_segmentNames[index], shot))];

    /// <param name="half">The half of a divided screen: -1 left, 1 right.</param>
    public void Film(Vista vista, int half)
    {
        var (stand, aim) = (Add("Stand"), Add("Aim"));
        var turn = Rotations.About(Vector3.UnitY, IsHalved ? vista.JokeAt + half * HalvedVistaLean : 0);
        (stand.Position, aim.Position) = (vista.From, vista.From + Vector3.Transform(vista.LookAt - vista.From, turn));
        var camera = AddCamera(vista.State, aim);
        (camera.FollowTarget, camera.FieldOfView) = (stand, IsHalved ? HalvedVistaFieldOfView : FieldOfView);
        CutTo(vista.State);
        _source.Blends.Insert(0, new CameraBlend(vista.State, "", Ease.Linear, 0));
    }

    private Camera AddPlayerCamera()
    {
        var picture = Add("Camera");
        var camera = picture.AddComponent<Camera>(static camera =>
        {
            (camera.Near, camera.Far) = (4, 6000);
            camera.LayerMask = ~(
                1 << GameLayers.Hub
                | 1 << GameLayers.Gui
                | 1 << GameLayers.UI
                | 1 << GameLayers.PayoffTrain
                | 1 << GameLayers.Tints
            );
            // Disabled until the race lays out its screen.
            camera.IsEnabled = false;
        });
        picture.AddComponent<CameraBrain>(brain => brain.Source = _source);
        return camera;
    }

    /// <summary>
    /// Adds the cameras for the start line. A single player sees the faces of both trains under the gate's lamps. Each
    /// of two players sees the face of their own train.
    /// </summary>
    private void FilmStartLine()
    {
        var machine = Machine;
        (machine._startRaceFollowTarget, machine._reversedStartRaceFollowTarget) = AtGate(92, 0, 19);
        (machine._startRaceLookAtTarget, machine._reversedStartRaceLookAtTarget) = AtGate(56, 0, 19);
        (machine._startRaceMultiFollowTarget, machine._reversedStartRaceMultiFollowTarget) = AtGate(97, 19, 17);
        (machine._startRaceMultiLookAtTarget, machine._reversedStartRaceMultiLookAtTarget) = AtGate(56, 18, 16);

        // On narrow screens the controls lie nearer to the middle, where they would hide a face. So a narrow screen
        // shows at least the width of a 16:9 view.
        const float Wide = 16 / 9f;
        Stand("INIT", machine._startRaceFollowTarget, machine._startRaceLookAtTarget, Wide);
        Stand("START_LINE", machine._startRaceFollowTarget, machine._startRaceLookAtTarget, Wide);
        Stand("START_LINE_MULTI", machine._startRaceMultiFollowTarget, machine._startRaceMultiLookAtTarget);
        _source.Blends.Add(new CameraBlend("START_LINE", "", Ease.OutSine, 0.6f));
        _source.Blends.Add(new CameraBlend("START_LINE_MULTI", "", Ease.OutSine, 0.6f));

        void Stand(string state, Transform at, Transform aim, float minAspect = 0)
        {
            var camera = AddCamera(state, aim);
            (camera.FollowTarget, camera.FieldOfView) = (at, 64);
            camera.MinAspect = minAspect;
            CutTo(state);
        }
    }

    private void FilmRace()
    {
        var (train, ahead, behind) = (Machine._trainLookAtTarget, Add("Carriage ahead"), Add("Carriage behind"));

        // With one player, the view turns towards the rival. With two, it turns away from the rival, because the
        // buttons would otherwise hide the train's face.
        var lean = _away * (IsHalved ? 6 : -6);
        VirtualCamera[] cameras =
        [
            Ride("FREE", ahead, new Vector3(_away * (IsHalved ? 6 : 13), 25, 0), new Vector3(lean, 2, 0)),
            Ride("JUMP", ahead, new Vector3(_away * 30, 2, 6), Vector3.Zero),
            Ride("PLUNGE", ahead, new Vector3(_away * 6, 42, 10), new Vector3(lean, 0, 0)),
            Ride("GAZE", ahead, new Vector3(_away * 8, 20, 34), new Vector3(lean, 22, 0)),
            Ride("TUNNEL", behind, new Vector3(-_away * 11, 36, 0), new Vector3(IsHalved ? -_away * 8 : 0, -2, 40)),
            Ride("REVEAL", behind, new Vector3(-_away * 8, 54, 0), new Vector3(IsHalved ? -_away * 8 : 0, 0, 50)),
        ];
        Ride("BARRIER_EXPLOSION", train, new Vector3(_away * 14, 15, 72), new Vector3(-_away * 6, 4, 0));
        foreach (var (place, lead) in new[] { (ahead, Lead), (behind, -Trail) })
        {
            place.AddComponent<CameraCarriage>(carriage =>
            {
                (carriage._playerCamera, carriage._zoom, carriage._lead) = (Machine._playerCamera, _zooms[0], lead);
                carriage._cameras = [.. cameras.Where(camera => camera.FollowTarget == place)];
                // With two players, the camera does not keep the rival in view. A child would mistake it for their own
                // train, and the other half of the screen shows it anyway.
                (carriage._away, carriage._longestGap) = (_away, IsHalved ? 0 : 110);
            });
        }

        // Cuts to and from these cameras, because a swing from one end of the train to the other would cross walls.
        foreach (var fromBehind in (string[])["TUNNEL", "REVEAL"])
        {
            CutTo(fromBehind);
            _source.Blends.Add(new CameraBlend(fromBehind, "", Ease.Linear, 0));
        }

        _source.Blends.Add(new CameraBlend("", "BARRIER_EXPLOSION", Ease.OutSine, 0.4f));
    }

    /// <summary>The camera sinks towards the winner's face beside its lane, and the train drives off past it.</summary>
    private void FilmFinish()
    {
        var camera = AddCamera("FINAL", Machine._trainFrontAnchorTarget!);
        camera.LookAtOffset = new Vector3(-_away * 4, 13, 0);
        Machine._finalTimeBasedDollyCameraController = AddDolly(camera, Path(1), seconds: 4.5f, hold: 0.5f);
        Machine._virtualCameraPropertiesOverrides.Add(new(camera, PathOverride: Path(-1)));
        CutTo("FINAL");

        DollyPath Path(int direction) =>
            AddPath([Gate(direction, 150, -12, 30), Gate(direction, 132, -7, 20), Gate(direction, 122, -3, 15)]);
    }

    private RacePreviewCameraSegment Film(string state, Shot shot)
    {
        const int Steps = 8;
        var target = Add("Aim");
        var camera = AddCamera(state, target);
        camera.FieldOfView = 58;
        CutTo(state);
        return camera.AddComponent<RacePreviewCameraSegment>(segment =>
        {
            (segment._cameraAnimatorStateName, segment._target) = (state, target);
            segment._targetPath = Between(
                new(shot.LookFrom, shot.LookSide, shot.LookUp),
                new(shot.LookTo, shot.LookSide, shot.LookUp)
            );
            segment._timeBasedDollyCameraController = AddDolly(camera, Between(shot.From, shot.To), shot.Seconds, 0);
        });

        // The path is straight, because the view would sway if it followed a winding track.
        DollyPath Between(Viewpoint from, Viewpoint to) =>
            AddPath([
                .. Enumerable.Range(0, Steps + 1).Select(step => Vector3.Lerp(At(from), At(to), (float)step / Steps)),
            ]);
    }

    private VirtualCamera Ride(string state, Transform follow, Vector3 offset, Vector3 aim)
    {
        var camera = AddCamera(state, Machine._trainFollowTarget);
        (camera.FollowTarget, camera.FollowOffset, camera.LookAtOffset) = (follow, offset, aim);
        (camera.FollowDamping, camera.LookAtDamping) = (new Vector3(0.12f, 0.12f, 0), 0.06f);
        _zooms.Add(
            camera.AddComponent<FollowZoom>(static zoom =>
                (zoom.MinFieldOfView, zoom.MaxFieldOfView) = (FieldOfView - 1, FieldOfView)
            )
        );
        return camera;
    }

    private VirtualCamera AddCamera(string state, Transform aim)
    {
        _states.AddState(state);
        return Add(state)
            .AddComponent<VirtualCamera>(camera => (camera.LookAtTarget, camera.FieldOfView) = (aim, FieldOfView));
    }

    private static TimeBasedDollyCameraController AddDolly(
        VirtualCamera camera,
        DollyPath path,
        float seconds,
        float hold
    )
    {
        camera.AddComponent<TrackedDolly>(dolly => dolly.Path = path);
        return camera.AddComponent<TimeBasedDollyCameraController>(dolly =>
            (dolly._virtualCamera, dolly._duration, dolly._endDuration, dolly._easeType) = (
                camera,
                seconds,
                hold,
                Ease.InOutSine
            )
        );
    }

    private DollyPath AddPath(Vector3[] points) => Add("Path").AddComponent<DollyPath>(path => path.Points = points);

    private void CutTo(string state) => _source.Blends.Insert(0, new CameraBlend("", state, Ease.Linear, 0));

    private (Transform Forwards, Transform Reversed) AtGate(float beyond, float outwards, float up)
    {
        var (forwards, reversed) = (Add("Mark"), Add("Reversed mark"));
        (forwards.Position, reversed.Position) = (Gate(1, beyond, outwards, up), Gate(-1, beyond, outwards, up));
        return (forwards, reversed);
    }

    /// <summary>
    /// Returns a point beyond the gate, `outwards` from the middle of the bed towards this rig's lane.
    /// </summary>
    private Vector3 Gate(int direction, float beyond, float outwards, float up) =>
        At(new Viewpoint(StartGate.Place + direction * beyond, direction * _away * outwards, up));

    private Vector3 At(Viewpoint point) => _plan.Level(point.Place, point.Side, point.Up + Railway.RailTop);

    private Transform Add(string name) => new SceneObject(name, _root).Transform;
}
