using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows the video behind everything that a camera sees, or in front of it.</summary>
public sealed class CameraVideoTarget : VideoTarget
{
    internal Camera? _camera;
    internal float _cameraAlpha = 1;
    internal CameraPlane _cameraPlane;

    public enum CameraPlane
    {
        FarClip = 0,
        NearClip = 1,
    }

    public override VideoRenderMode RenderMode =>
        _cameraPlane == CameraPlane.FarClip ? VideoRenderMode.CameraFarPlane : VideoRenderMode.CameraNearPlane;

    /// <summary>The camera manager's GUI camera, or the target's own camera when there is no manager.</summary>
    public Camera? TargetCamera => CameraManager.IsInstanceNull ? _camera : CameraManager.Instance.GUICamera;

    public float TargetCameraAlpha => _cameraAlpha;

    public override Vector2 GetTargetSize() => new Vector2(2, 1) * (_camera.OrNull()?.OrthographicSize ?? 0);

    public override void SetScaledSize(Vector2 size) => _camera.OrNull()?.OrthographicSize = size.Y;
}
