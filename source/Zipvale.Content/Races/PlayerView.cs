/*
 * Builds the camera rig of one train and returns the controller through which the game directs it.
 * Add creates the view, calls Film once for each state and ends with Complete, which adds the real
 * camera and the components that choose between the virtual ones. The states and zooms gathered by
 * Film are shared with these components, so filming has to be done before Complete. The rig is a
 * tree of its own and merely follows the train.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Races;

/// <summary>
/// The cameras that film one train, each named after the state in which it films. Most ride ahead of the train, so that
/// the child sees its face, on the side away from the rival.
/// </summary>
internal sealed class PlayerView
{
    private const string Start = "START_LINE";
    private const string Free = "FREE";

    /// <summary>Degrees from the lower to the upper edge.</summary>
    private const float FieldOfView = 42;

    /// <summary>How far ahead of the train the cameras ride.</summary>
    private const float Lead = 86;

    private readonly AnimationController _states = new("Cameras");
    /// <summary>
    /// One zoom for each filmed state, in the order of the calls to Film. Add relies on this order
    /// when it takes the first one.
    /// </summary>
    private readonly List<FollowZoom> _zooms = [];
    private readonly Transform _root;
    private readonly Transform _train;
    private readonly Transform _face;

    private PlayerView(TrainController train)
    {
        _root = new SceneObject("Cameras of " + train.Name).Transform;
        _train = train.Transform;
        // The train needs its visual and a FOLLOW_TARGET anchor by now; this is the point at which
        // the virtual cameras look.
        _face = train.TrainVisual!.TrainVisualAnchorsDictionary[TrainVisual.eTrainVisualAnchors.FOLLOW_TARGET]!;
    }

    /// <param name="away">The side away from the rival: -1 left, 1 right.</param>
    public static PlayerCamerasController Add(TrainController train, float away)
    {
        var view = new PlayerView(train);
        // An unseen target that rides the track 86 units in front of the vehicle. Cameras that
        // follow it keep ahead of the train, and those that follow the train itself measure from
        // the train.
        var ahead = new SceneObject("Ahead", view._root).AddComponent<VehicleCameraTarget>(target =>
        {
            target.Vehicle = train.Vehicle;
            target.DistanceDeltaFromVehicle = Lead;
        });
        // The start line has to be filmed first, because the dolly zoom below takes zoom 0. With
        // away = 1 this camera stands at x = -14, and with -1 at 14, so the two trains get
        // mirrored views.
        view.Film(Start, train.Transform, new Vector3(-away * 14, 26, 84), new Vector3(-away * 13, -6, 0));
        view.Film(Free, ahead.Transform, new Vector3(away * 15, 26, 0), new Vector3(-away * 6, -1, 0));
        view.Film("JUMP", ahead.Transform, new Vector3(away * 50, -20, 5), Vector3.Zero);
        view.Film("PLUNGE", ahead.Transform, new Vector3(away * 10, 60, 35), Vector3.Zero);
        // The negative z puts this camera and the next behind the train, while the others look at
        // it from the front.
        view.Film("TUNNEL", train.Transform, new Vector3(-away * 9, 37, -100), new Vector3(0, -6, 30));
        view.Film("REVEAL", train.Transform, new Vector3(0, 50, -90), new Vector3(0, 0, 40));
        // Comes after the last Film, so that the animator and the field of view controller work
        // with the full set.
        var cameras = view.Complete(train);
        ahead.AddComponent<DollyZoom>(dolly => (dolly._target, dolly._zoom) = (ahead, view._zooms[0]));
        return cameras;
    }

    private void Film(string state, Transform follow, Vector3 offset, Vector3 aim)
    {
        // The same name goes to the state and to the camera's object, and this is how the two are
        // matched. A misspelt one would leave a state without its camera.
        _states.AddState(state);
        var camera = new SceneObject(state, _root);
        camera.AddComponent<VirtualCamera>(virtualCamera =>
        {
            (virtualCamera.FollowTarget, virtualCamera.FollowOffset) = (follow, offset);
            (virtualCamera.LookAtTarget, virtualCamera.LookAtOffset) = (_face, aim);
            // Following is softened sideways and in height but not in depth, so the distance to
            // the train does not stretch as it speeds up.
            virtualCamera.FollowDamping = new Vector3(0.15f, 0.15f, 0);
            virtualCamera.LookAtDamping = 0.08f;
        });
        // The range is just one degree, from 41 to 42, so the framing barely changes.
        _zooms.Add(
            camera.AddComponent<FollowZoom>(zoom =>
                (zoom.MinFieldOfView, zoom.MaxFieldOfView) = (FieldOfView - 1, FieldOfView)
            )
        );
    }

    private PlayerCamerasController Complete(TrainController train)
    {
        var animator = _root.AddComponent<Animator>(animator => animator.Controller = _states);
        var source = _root.AddComponent<StateDrivenCamera>(source =>
        {
            source.Animator = animator;
            // Used where no entry of the list below fits. An empty name there stands for any
            // state, so changes into and out of the tunnel are cuts of 0 seconds, and the others
            // take 0.9.
            source.DefaultBlend = new CameraBlend("", "", Ease.InOutSine, 0.9f);
            // On the way from one end of the train to the other there is no room.
            source.Blends =
            [
                new CameraBlend("", "TUNNEL", Ease.Linear, 0),
                new CameraBlend("TUNNEL", "", Ease.Linear, 0),
            ];
        });
        var picture = new SceneObject("Camera", _root) { Tag = "MainCamera" };
        var camera = picture.AddComponent<Camera>(camera =>
        {
            (camera.Near, camera.Far) = (4, 6000);
            // Everything except the GUI layer, which the display's own camera draws.
            camera.LayerMask = ~(1 << GameLayers.Gui);
        });
        picture.AddComponent<CameraBrain>(brain => brain.Source = source);
        picture.AddComponent<AudioListener>();
        var tint = new SceneObject("Tint", picture.Transform);
        // The pane hangs on the camera, 5 units in front of it and so just beyond the near plane
        // at 4. Raising the near plane past 5 would cut it away.
        tint.Transform.LocalPosition = new Vector3(0, 0, 5);
        // Large enough for the widest view: at 62 degrees the picture is 2 × 5 × tan 31°, about 6
        // units high at this distance, and the pane is 12.
        tint.Transform.LocalScale = new Vector3(24, 12, 1);
        tint.AddComponent<MeshFilter>(filter => filter.SharedMesh = HudBuilder.Square);
        var pane = tint.AddComponent<MeshRenderer>(pane =>
            pane.SharedMaterial = new Material("Zipvale/SpriteBlendColor")
        );
        var vignette = tint.AddComponent<VignetteController>(vignette => vignette._renderer = pane);
        var zoom = _root.AddComponent<CameraFovController>(zoom =>
        {
            // This is the list itself and not a copy, with its entries in the order in which the
            // states were filmed.
            zoom._camerasFOV = _zooms;
            zoom._widestView = 62;
        });
        var machine = _root.AddComponent<CameraStateMachineController>(machine =>
        {
            machine._playerCamera = camera;
            machine._cameraStateMachineAnimator = animator;
            machine._cameraFovController = zoom;
        });
        // Comes last because it ties together the state machine and the vignette made above.
        return _root.AddComponent<PlayerCamerasController>(player =>
        {
            (player._cameraStateMachine, player._vignetteController) = (machine, vignette);
            player.VehicleBase = train.Vehicle;
        });
    }
}
