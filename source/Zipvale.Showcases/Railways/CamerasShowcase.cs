/*
 * Replaces the meadow's single camera with five virtual ones, grouped under a state-driven camera.
 * FilmCrew plays an animator state named after a shot, the state-driven camera follows the
 * animator, and the CameraBrain on the real camera takes its view from there. MeadowShowcase calls
 * AddCamera after the trains are built, which this code needs because it aims at the first
 * vehicle.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Showcases;

/// <summary>The trains of the meadow, filmed from all sides in turn; a touch changes the side at once.</summary>
[SceneName(
    "Showcase/Cameras",
    About = "one train, five cameras: they swing, slide, zoom and cut; a touch takes the next"
)]
internal sealed class CamerasShowcase : MeadowShowcase
{
    protected override void AddCamera(MeadowRider rider)
    {
        // The engine itself, because the rider moves its vehicles and not its own object.
        var train = rider._vehicles[0].Vehicle.Transform;
        var choice = new SceneObject("Cameras").AddComponent<StateDrivenCamera>();
        // The first vector is the camera's offset from the train, the second the offset of the
        // point it looks at. Positive Z lies ahead: 112 here, -125 for the shot from behind.
        AddShot("Ahead", new Vector3(-34, 38, 112), new Vector3(6, 16, 0), 42);
        AddShot("Behind", new Vector3(10, 58, -125), new Vector3(0, 14, 40), 50);
        AddShot("Wheels", new Vector3(46, 9, 34), new Vector3(0, 13, 2), 58);

        // Slides along the flowers while the train runs by.
        var dolly = AddShot("Flowers", default, new Vector3(0, 15, 0), 46).AddComponent<TrackedDolly>();
        // Has no points yet; FilmCrew lays them beside the track at each change of shot.
        dolly.Path = new SceneObject("Rails for the camera", choice.Transform).AddComponent<DollyPath>();

        // Stands far away and keeps the train large.
        var far = AddShot("Hill", default, new Vector3(0, 14, 0), 30);
        // Undoes the target set by AddShot, so that FilmCrew can place this camera in the world.
        // It still looks at the train.
        far.FollowTarget = null;
        // The view narrows with distance to keep 92 units of height in the picture: at 300 units
        // that takes 2 * atan(46 / 300), about 17 degrees. Close by, it stops widening at 55.
        far.AddComponent<FollowZoom>(zoom => (zoom.VisibleHeight, zoom.MaxFieldOfView) = (92, 55));

        choice.DefaultBlend = new CameraBlend("", "", Ease.InOutSine, 1.6f);
        // A time of 0 is a cut. Flowers and Hill have one because FilmCrew moves their cameras to
        // new places, and a blend would show the jump.
        choice.Blends =
        [
            new("", "Flowers", Ease.Linear, 0),
            new("", "Hill", Ease.Linear, 0),
            new("Hill", "", Ease.InOutCubic, 2.2f),
        ];
        var states = new AnimationController("Cameras");
        // A new name in FilmCrew.Shots gets its state here by itself, but still needs a camera
        // from AddShot and a length in FilmCrew.
        foreach (var name in FilmCrew.Shots)
        {
            states.AddState(name);
        }

        choice.Animator = choice.AddComponent<Animator>(animator => animator.Controller = states);
        choice.AddComponent<FilmCrew>(crew =>
            (crew._rider, crew._cameras, crew._dolly, crew._hill) = (rider, choice.Animator, dolly, far.Transform)
        );

        var camera = new SceneObject("Camera") { Tag = "MainCamera" };
        camera.AddComponent<Camera>(camera => (camera.Near, camera.Far) = (4, 6000));
        camera.AddComponent<AudioListener>();
        camera.AddComponent<CameraBrain>(brain => brain.Source = choice);

        VirtualCamera AddShot(string name, Vector3 from, Vector3 aim, float fieldOfView) =>
            new SceneObject(name, choice.Transform).AddComponent<VirtualCamera>(shot =>
            {
                (shot.FollowTarget, shot.FollowOffset) = (train, from);
                (shot.LookAtTarget, shot.LookAtOffset) = (train, aim);
                shot.FollowDamping = new Vector3(0.35f, 0.2f, 0);
                shot.LookAtDamping = 0.12f;
                shot.FieldOfView = fieldOfView;
            });
    }
}
