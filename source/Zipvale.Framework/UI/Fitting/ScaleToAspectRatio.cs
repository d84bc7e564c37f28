using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Scales an object once, at the start: up if the screen is wider than the layout, else down. Kept for other games.
/// </summary>
public class ScaleToAspectRatio : Component
{
    internal Vector2 _defaultResolution = new(1024, 768);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!CameraManager.IsInstanceNull && CameraManager.Instance.GUICamera is var camera && camera != null)
        {
            Transform.LocalScale *= 1 + camera.Aspect - _defaultResolution.X / _defaultResolution.Y;
        }
    }
}
