using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lets touches reach what the camera on this object shows.</summary>
[Requires(typeof(Camera))]
public sealed class CameraSetup : Component
{
    internal bool AddToTouchManager;

    protected override void Start()
    {
        base.Start();
        var camera = GetComponent<Camera>()!;
        if (AddToTouchManager && !TouchManager.Instance.HasCamera(camera))
        {
            TouchManager.Instance.AddCamera(camera);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (AddToTouchManager && !TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.RemoveCamera(GetComponent<Camera>()!);
        }
    }
}
