using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Makes its camera draw above all registered cameras.</summary>
[Requires(typeof(Camera))]
public sealed class DepthModifier : Component
{
    /// <summary>The camera; defaults to the one on this object.</summary>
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
