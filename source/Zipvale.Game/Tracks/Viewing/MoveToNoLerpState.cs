using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Glides to a target position and keeps looking at the target's object, even while that object moves.
/// </summary>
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
