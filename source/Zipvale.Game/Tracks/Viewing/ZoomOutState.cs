using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Glides to a fixed position with an overview of the track.</summary>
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
