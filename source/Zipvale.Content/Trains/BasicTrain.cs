using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Trains;

/// <summary>A racing train without its visual: its controller, and the vehicle that follows the track.</summary>
[Resource("Prefabs/Trains/BasicTrain")]
internal sealed class BasicTrain : Template
{
    /// <summary>How far ahead vehicles look to find their heading: about up to their front wheels.</summary>
    public const float LookAhead = 8;

    public override void Build(SceneObject root)
    {
        var follower = root.AddComponent<ZVLVehicleBase>(vehicle => vehicle._lookAtDistance = LookAhead);
        var curves = root.AddComponent<TrainCurvatureNotifier>();
        var events = new SceneObject("EventReceiver", root.Transform).AddComponent<TrainEventReceiver>(receiver =>
            receiver._triggerTrackAttachedEvents = true
        );
        var visual = new SceneObject("Visual", root.Transform).Transform;
        root.AddComponent<TrainController>(train =>
        {
            train._vehicle = follower;
            train._trainCurvatureNotifier = curves;
            train._trainEventReceiver = events;
            train._trainCameraAnchorController = root.AddComponent<TrainCameraAnchorController>(cameras =>
                cameras._vehicleBase = follower
            );
            train._trainVisualAnchor = visual;
        });
    }
}
