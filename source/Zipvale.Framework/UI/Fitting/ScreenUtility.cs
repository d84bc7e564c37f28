using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The size of the GUI camera's view, in units. Its centre is the world's origin.</summary>
public static class ScreenUtility
{
    public static float ScreenHeight => Camera is var camera && camera != null ? 2 * camera.OrthographicSize : 0;

    public static float ScreenWidth => Camera is var camera && camera != null ? ScreenHeight * camera.Aspect : 0;

    public static float HalfScreenHeight => ScreenHeight / 2;

    public static float HalfScreenWidth => ScreenWidth / 2;

    private static Camera? Camera => CameraManager.Instance.GUICamera;

    /// <param name="edgeBuffer">How far outside the screen a point may be and still count as on it.</param>
    public static bool IsPointOnScreen(Vector3 point, float edgeBuffer) =>
        MathF.Abs(point.X) <= HalfScreenWidth + edgeBuffer && MathF.Abs(point.Y) <= HalfScreenHeight + edgeBuffer;
}
