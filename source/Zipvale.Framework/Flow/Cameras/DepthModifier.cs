using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lets its camera draw above all that are registered.</summary>
[Requires(typeof(Camera))]
public sealed class DepthModifier : Component
{
    /// <summary>The one on this object, unless set.</summary>
    internal Camera? _camera;

    protected override void OnActivated()
    {
        base.OnActivated();
        var depths = CameraManager.Instance.LivingCameras().Select(static camera => camera.Depth).ToList();
        if (depths.Count > 0)
        {
            (_camera.OrNull() ?? GetComponent<Camera>()!).Depth = depths.Max() + 1;
        }
    }
}
