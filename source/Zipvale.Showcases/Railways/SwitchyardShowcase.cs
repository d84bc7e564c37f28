/*
 * Builds a small working railway from track paths that name their successors: Platform leads to
 * East, East to Outer or Inner, both of these to West, and West back to Platform. Build lays the
 * paths first, because the switches, the train and the station all hold references to them. Taps
 * on lamps, train and station are taken by TrackHandlerButton components; the train and station
 * handlers then steer the one player. The camera follows the train, shows the whole yard or is
 * dragged, as three states of one context.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>A loop with switches and two branches, a station that can call the train, and the track camera.</summary>
[SceneName(
    "Showcase/Switchyard",
    About = "tap the train to start it, the switches, or the station to call it; drag and pinch the view"
)]
internal sealed class SwitchyardShowcase : SceneRecipe
{
    private static readonly Vector3 s_east = Vector3.UnitX;

    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        var yard = new SceneObject("Yard").Transform;
        new SceneObject("Air").AddComponent<Atmosphere>();
        new SceneObject("Sun").AddComponent<Light>(static sun => sun.ShadowDistance = 450).Transform.EulerAngles =
            new Vector3(55, -30, 0);
        ToyShapes
            .Place("Lawn", ToyShapes.Plate(1600, 1600, 2, 100), "7ED35A", new Vector3(0, -2.5f, 0), yard)
            .Transform.EulerAngles = new Vector3(90, 0, 0);

        // Anticlockwise: east along the platform, west over one of the branches.
        Vector3 west = new(-80, 0, -50),
            east = new(80, 0, -50),
            fork = new(80, 0, 30),
            join = new(-80, 0, 30);
        // Handles on both sides of a joint lie on one line, so the train passes without a kink. At
        // the east tip, Platform arrives from x 30 and East leaves towards x 135, both heading
        // east.
        var platform = AddPath(yard, "Platform", [west, west + s_east * 50, east - s_east * 50, east], "East");
        AddPath(yard, "East", [east, east + s_east * 55, fork + s_east * 55, fork], "Outer", "Inner");
        // Seven points make two curves that share (0, 0, 90). The handles beside that point, at x
        // 45 and -45, lie in line with it, which keeps the top of the branch smooth.
        var outer = AddPath(
            yard,
            "Outer",
            [fork, new(45, 0, 30), new(45, 0, 90), new(0, 0, 90), new(-45, 0, 90), new(-45, 0, 30), join],
            "West"
        );
        var inner = AddPath(yard, "Inner", [fork, fork - s_east * 50, join + s_east * 50, join], "West");
        AddPath(yard, "West", [join, join - s_east * 55, west - s_east * 55, west], "Platform");
        // Each linker ties one lamp to one branch, so both branches must have been laid before
        // this.
        yard.AddComponent<TrackPieceConfigurationHandler>(switches =>
            switches._links = [AddSwitch(yard, outer, new(55, 5, 75)), AddSwitch(yard, inner, new(45, 5, 14))]
        );

        // The place must lie on the given path: Platform runs along z -50 from x -80 to 80.
        var player = AddTrain(platform, new Vector3(48, 0, -50));
        new SceneObject("Players").AddComponent<PlayerManager>(players => players._players = [player]);
        new SceneObject("Navigation").AddComponent<NavigationManager>(static navigation =>
            navigation.IsOneFrameMode = true
        );
        AddStation(yard, platform, player);
        AddCamera();
        // Counts looks for ChildStats on its own object, so the two are added to the yard
        // together.
        yard.AddComponent<ChildStats>();
        yard.AddComponent<Counts>();
    }

    /// <summary>
    /// Lays one path and draws its rail. The id also becomes the name of the holder under the yard,
    /// by which AddStation finds "West", and the names in next must be ids of other paths.
    /// </summary>
    private static TrackPath AddPath(Transform yard, string id, List<Vector3> points, params string[] next)
    {
        var holder = new SceneObject(id, yard);
        // An anchor needs its tip and the neighbouring point, so a path has at least two points.
        // Both anchors are made here, and the flag marks the tips as already set up.
        var path = holder.AddComponent<TrackPath>(path =>
        {
            (path._id, path.Points, path._connectingPaths, path._areTipsInitialized) = (id, points, [.. next], true);
            (path._startAnchor, path._endAnchor) = (AddAnchor(points[0], points[1]), AddAnchor(points[^1], points[^2]));
        });
        // The length is brought up to date before the path is sampled for the rail below.
        path.UpdateLength();
        // Forty-one samples at i / 40 run from 0 to 1 inclusive, so the rail reaches both tips.
        // The wire is built in the xy plane and then turned flat: (80, 0, 30) becomes (80, 30, 0),
        // and the turn of 90 degrees brings it back to (80, 0, 30).
        var line = Enumerable
            .Range(0, 41)
            .Select(i => path.GetPointOnPath(i / 40f))
            .Select(static point => new Vector3(point.X, point.Z, 0))
            .ToArray();
        ToyShapes.Place("Rail", ToyShapes.Wire(line, 1.2f), "8A5A3C", default, holder.Transform).Transform.EulerAngles =
            new Vector3(90, 0, 0);
        return path;

        // The anchor looks from the handle to the tip, which is outwards at both ends: Platform's
        // start faces west and its end faces east.
        TrackAnchor AddAnchor(Vector3 tip, Vector3 handle)
        {
            var anchor = new SceneObject("Anchor", holder.Transform);
            anchor.Transform.SetPositionAndRotation(tip, Rotations.Look(tip - handle));
            return anchor.AddComponent<TrackAnchor>();
        }
    }

    private static TrackHandlerLinker AddSwitch(Transform yard, TrackPath path, Vector3 place)
    {
        var lamp = ToyShapes.Place("Switch " + path.Id, ToyShapes.Ball(7), "FFFFFF", place, yard);
        // The box is larger than the ball, to give a finger more to hit.
        lamp.AddComponent<BoxCollider>(static box => box.Size = new Vector3(18));
        var button = lamp.AddComponent<TrackHandlerButton>(button =>
        {
            button._renderer = lamp.GetComponent<Renderer>()!;
            button._enabledMaterial = new Material(Material.Lit) { Color = Color.FromHex("1FA8FF") };
            button._disabledMaterial = new Material(Material.Lit) { Color = Color.FromHex("FF4B55") };
        });
        return new TrackHandlerLinker(button, path);
    }

    private static Player AddTrain(TrackPath path, Vector3 place)
    {
        var train = ToyModels.Place("Trains/Voren", place, 16, turn: 180);
        train.Rotation = Rotations.Look(s_east);
        // The vehicle comes before the player, which takes it as its Vehicle; the tap handler
        // below uses both.
        var vehicle = train.AddComponent<VehicleBase>(vehicle =>
            (vehicle.CurrentTrackPath, vehicle._lookAtDistance) = (path, 4)
        );
        var player = train.AddComponent<Player>(player => (player.Vehicle, player.MaxForwardVelocity) = (vehicle, 60));
        train.AddComponent<TrackHandlerButton>().OnButtonTaped = _ =>
        {
            // With both branches closed, the train has stopped at the end of the track.
            if (vehicle.IsTrackCompleted)
            {
                // Puts the train back on its first path, at its first place and with its first
                // heading, so that the run can start anew.
                train.Rotation = Rotations.Look(s_east);
                vehicle.InitPosition(path, place);
            }

            // A ratio of 1 asks for the full MaxForwardVelocity, set to 60 above.
            player.TargetVelocityRatio = 1;
        };
        return player;
    }

    private static void AddStation(Transform yard, TrackPath platform, Player player)
    {
        // Two mirrored pairs of gates, one for each direction of travel. An eastbound train meets
        // the slow gate at x -50 and the stop gate at x 40; a westbound one meets them at 50 and
        // -40. Both have 90 units in which to slow down.
        var zone = new SceneObject("Slow zone", yard).AddComponent<AutoPilotZone>(zone =>
        {
            (zone._slowDetector1, zone._stopDetector1) = (AddGate(-50, 90), AddGate(40, 90));
            (zone._slowDetector2, zone._stopDetector2) = (AddGate(50, -90), AddGate(-40, -90));
            (zone._checkDirection, zone._slowVelocityRatio) = (true, 0.3f);
        });
        var station = ToyModels.Place("Scenery/House1", new Vector3(20, 0, -22), 26);
        station.SetParent(yard);
        (station.Name, station.SceneObject.Tag) = ("Station", PointOfInterest.Tag);
        station.AddComponent<PointOfInterest>(point => (point._path, point.AutoPilotZone) = (platform, zone));
        // Finds the path by its holder's name, so West must have been laid before the station is
        // added.
        new SceneObject("Far bend") { Tag = PointOfInterest.Tag }.AddComponent<PointOfInterest>(point =>
            point._path = yard.Find("West")!.GetComponent<TrackPath>()
        );
        // A train already on the platform is sent to the far bend on West, the path that leads
        // back to Platform, so it sets off round the loop. From elsewhere it is routed to the
        // station. The names passed here must match those of the two points of interest above.
        station.AddComponent<TrackHandlerButton>().OnButtonTaped = _ =>
        {
            NavigationManager.Instance!.SearchBestPath(
                "Station",
                player.Vehicle!.CurrentTrackPath == platform ? "Far bend" : "Station",
                player.Vehicle
            );
            zone.ActivateSlowGate();
            player.TargetVelocityRatio = 1;
        };

        // The trigger is 2 deep along its own z axis. A turn of 90 or -90 lays that depth along x,
        // so the gate stands across the track.
        PlayerDetector AddGate(float x, float turn)
        {
            var gate = new SceneObject("Gate", yard);
            gate.Transform.SetPositionAndRotation(new Vector3(x, 5, -50), Rotations.FromEuler(0, turn, 0));
            gate.AddComponent<BoxCollider>(static box => (box.IsTrigger, box.Size) = (true, new Vector3(10, 10, 2)));
            return gate.AddComponent<PlayerDetector>();
        }
    }

    private static void AddCamera()
    {
        var eye = new SceneObject("Camera") { Tag = "MainCamera" };
        eye.Transform.Position = new Vector3(0, 210, -200);
        var camera = eye.AddComponent<Camera>(static camera =>
            (camera.FieldOfView, camera.Near, camera.Far) = (40, 4, 3000)
        );
        eye.AddComponent<CameraSetup>(static setup => setup.AddToTouchManager = true);
        var modes = new SceneObject("Camera modes").Transform;
        var follow = modes.AddComponent<FollowState>(static follow =>
            (follow._cameraStateId, follow._followRotation, follow.FollowDistance) = (
                eStateId.FOLLOW_STATE,
                new Vector3(40, 0, 0),
                190
            )
        );
        // The overview keeps the camera's starting place as its own, so the position of the eye
        // must be set before this. It looks at the modes object, which stays at the origin, the
        // middle of the yard.
        var overview = modes.AddComponent<ZoomOutState>(overview =>
        {
            (overview._cameraStateId, overview._zoomOutLookAtTarget) = (eStateId.ZOOM_OUT_STATE, modes.SceneObject);
            overview._zoomOutPosition = new SceneObject("Overview", modes);
            overview._zoomOutPosition.Transform.Position = eye.Transform.Position;
        });

        // The ground takes the touches; the box keeps the camera above the yard.
        modes.AddComponent<BoxCollider>(static ground =>
            (ground.Center, ground.Size) = (-Vector3.UnitY * 5, new Vector3(4000, 0, 4000))
        );
        // Bounds for dragging: x from -200 to 200, z from -280 to 20, and a height of about 120.
        var box = new SceneObject("Boundaries", modes).AddComponent<BoxCollider>(static box =>
            (box.Center, box.Size) = (new Vector3(0, 120, -130), new Vector3(400, 1, 300))
        );
        var drag = modes.AddComponent<DragState>(drag =>
            (drag._cameraStateId, drag._cameraBoundaries) = (eStateId.DRAG_STATE, box)
        );
        // The initial id must belong to one of the listed states; here it is that of follow.
        var context = modes.AddComponent<CameraContext>(context =>
            (context.States, context._initialStateId) = ([follow, overview, drag], eStateId.FOLLOW_STATE)
        );

        // A gliding camera never quite reaches a moving train, so a small distance counts as reached.
        modes.AddComponent<Camera3DManager>(manager =>
            (manager._camera, manager._cameraContext, manager._minDistance) = (camera, context, 2)
        );
    }

    /// <summary>Shows the numbers of the yard's vertices, meshes and materials.</summary>
    private sealed class Counts : Component
    {
        private string _text = "";

        /// <summary>
        /// The text is put together once, so the numbers shown are those read at Start and do not
        /// follow later changes to the yard.
        /// </summary>
        protected override void Start()
        {
            var stats = GetComponent<ChildStats>()!;
            _text =
                $"{stats.VertexCount} vertices, {stats.UniqueMeshCount} meshes, {stats.UniqueMaterialCount} materials";
        }

        protected override void OnImmediateDraw() => Gui.Box(new Rect(10, 10, 360, 30), _text);
    }
}
