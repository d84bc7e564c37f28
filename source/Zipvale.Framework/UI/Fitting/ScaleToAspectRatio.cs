using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Scales an object once, at the start: up if the screen is wider than the layout, else down. Kept for other games.
/// </summary>
public class ScaleToAspectRatio : Component
{
    internal Vector2 _defaultResolution = new(1024, 768);

    [Stored]
    private readonly LayoutValue _size = new();

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!CameraManager.IsInstanceNull && CameraManager.Instance.GUICamera is var camera && camera != null)
        {
            _size.Take(Transform.LocalScale);
            Transform.LocalScale = _size.Original * (1 + camera.Aspect - _defaultResolution.X / _defaultResolution.Y);
            _size.Replacement = Transform.LocalScale;
        }
    }
}
