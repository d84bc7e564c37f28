using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Glides to a target, and looks at its object all the way, wherever that goes.</summary>
public sealed class MoveToNoLerpState : MoveToState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Manager.LookAtObject = CameraTarget.TargetLookAt;
    }

    public override void OnEnd()
    {
        base.OnEnd();
        Manager.LookAtObject = null;
    }
}
