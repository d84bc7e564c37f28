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
        _camera = _camera.OrNull() ?? GetComponent<Camera>()!;
        Register();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!CameraManager.IsInstanceNull && CameraManager.Instance.UnregisterCamera(CameraName, _camera!))
        {
            // The next screen is loaded before this one is unloaded, so the name was still taken for its camera.
            var next = Scenes
                .FindComponents<ManagedCamera>()
                .Find(other => !ReferenceEquals(other, this) && other.CameraName == CameraName);
            next.OrNull()?.Register();
        }
    }

    private void Register() => CameraManager.Instance.RegisterCamera(CameraName, _camera!, applyAspect: true);
}
