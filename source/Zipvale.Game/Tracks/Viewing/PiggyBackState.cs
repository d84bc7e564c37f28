/*
 * Lends the manager a seat and an object to look at, and takes both back at the end.
 */
namespace Zipvale.Game;

/// <summary>Rides along with one object and looks at another.</summary>
public sealed class PiggyBackState : CameraState
{
    public CameraTarget CameraTarget { get; set; } = null!;

    public override void OnBegin()
    {
        base.OnBegin();
        // UpdateCamera checks snapping before the piggyback case.
        Manager.SnapToPosition = false;
        (Manager.PiggyBackObject, Manager.LookAtObject) = CameraTarget;
    }

    public override void OnEnd()
    {
        Manager.PiggyBackObject = Manager.LookAtObject = null;
        base.OnEnd();
    }
}
