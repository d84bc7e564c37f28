using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The overview.</summary>
public sealed class ZoomOutState : CameraState
{
    internal SceneObject _zoomOutPosition = null!;
    internal SceneObject _zoomOutLookAtTarget = null!;

    public override void OnBegin()
    {
        base.OnBegin();
        GlideTo(_zoomOutPosition, _zoomOutLookAtTarget);
    }
}
