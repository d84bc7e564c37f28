/*
 * Gives the camera modes their id, the shared manager and a common way to start a glide.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>A mode of the track camera.</summary>
public class CameraState : State
{
    internal string? _cameraStateId;

    protected static Camera3DManager Manager => Camera3DManager.Instance!;

    protected override void OnCreate()
    {
        base.OnCreate();
        StateId = _cameraStateId;
    }

    protected static void GlideTo(SceneObject position, SceneObject lookAt)
    {
        // Cleared first, because with snapping on UpdateCamera would jump to the new targets.
        Manager.SnapToPosition = false;
        Manager.CameraPositionTarget = position.Transform.Position;
        Manager.CameraLookAtTarget = lookAt.Transform.Position;
    }
}
