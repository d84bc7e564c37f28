using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Registers the camera of a scene under a name while it exists.</summary>
[Requires(typeof(Camera))]
public sealed class ManagedCamera : Component
{
    internal string CameraName = "";

    /// <summary>The camera; defaults to the one on this object.</summary>
    internal Camera? _camera;

    protected override void OnCreate()
    {
        base.OnCreate();
        var camera = _camera.OrNull() ?? GetComponent<Camera>()!;
        CameraManager.Instance.RegisterCamera(CameraName, camera, applyAspect: true);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!CameraManager.IsInstanceNull)
        {
            CameraManager.Instance.UnregisterCamera(CameraName);
        }
    }
}
