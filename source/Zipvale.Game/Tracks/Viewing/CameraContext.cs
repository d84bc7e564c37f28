using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Runs the modes of the track camera, and then moves the camera.</summary>
public sealed class CameraContext : Context
{
    internal string? _initialStateId;

    protected override void Start()
    {
        base.Start();
        if (CurrentState == null)
        {
            SetCurrentState(_initialStateId);
        }
    }

    protected override void AfterFrameUpdate()
    {
        base.AfterFrameUpdate();
        Camera3DManager.Instance.OrNull()?.UpdateCamera();
    }
}
