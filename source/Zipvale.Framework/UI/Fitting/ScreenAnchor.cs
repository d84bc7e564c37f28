using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps an object at the same relative position on the screen as in the layout: what is in a corner stays there.
/// </summary>
public class ScreenAnchor : Component
{
    internal string _cameraID = "GUICamera";

    /// <summary>The size of the layout, whose centre is the world's origin.</summary>
    internal Vector2 _referenceResolution = new(1024, 768);

    internal RemapMode _horizontalMode = RemapMode.Viewport;
    internal RemapMode _verticalMode = RemapMode.Viewport;
    internal bool _isSafeAreaEnabled = true;

    [Stored]
    private readonly LayoutValue _position = new();

    public enum RemapMode
    {
        /// <summary>The coordinate stays as in the layout.</summary>
        None = 0,

        Screen = 1,

        /// <summary>The part of the screen that the camera fills.</summary>
        Viewport = 2,
    }

    /// <summary>Converts a position in the layout to this screen; returns it unchanged if there is no camera.</summary>
    public static Vector3 Remap(
        string cameraID,
        Vector2 referenceResolution,
        RemapMode horizontalMode,
        RemapMode verticalMode,
        bool isSafeAreaEnabled,
        Vector3 position
    )
    {
        ArgumentNullException.ThrowIfNull(cameraID);
        if (!TryGetManagedCamera(cameraID, out var camera))
        {
            return position;
        }

        var layout = new Rect(
            -referenceResolution.X / 2,
            -referenceResolution.Y / 2,
            referenceResolution.X,
            referenceResolution.Y
        );
        var result = position;
        if (TryGetRect(camera, horizontalMode, isSafeAreaEnabled, out var across))
        {
            result.X = RemapPoint(camera, layout, across, position).X;
        }

        if (TryGetRect(camera, verticalMode, isSafeAreaEnabled, out var along))
        {
            result.Y = RemapPoint(camera, layout, along, position).Y;
        }

        return result;
    }

    /// <summary>
    /// Maps a point to the same relative position in another rectangle, clamped to its edges. The other rectangle is in
    /// pixels, the returned point in world space.
    /// </summary>
    public static Vector3 RemapPoint(Camera camera, Rect inputRect, Rect outputRect, Vector3 point)
    {
        ArgumentNullException.ThrowIfNull(camera.OrNull(), nameof(camera));
        var pixel = new Vector3(
            outputRect.X + Share(point.X, inputRect.X, inputRect.Width) * outputRect.Width,
            outputRect.Y + Share(point.Y, inputRect.Y, inputRect.Height) * outputRect.Height,
            point.Z
        );
        return camera.ScreenToWorld(pixel) with { Z = point.Z };
    }

    /// <summary>Gets the area to which a mode maps positions, in pixels; returns false if it is empty.</summary>
    public static bool TryGetRect(Camera camera, RemapMode mode, bool isSafeAreaEnabled, out Rect rect)
    {
        rect = mode switch
        {
            RemapMode.Viewport => camera.PixelRect,
            RemapMode.Screen => new Rect(0, 0, Screen.Width, Screen.Height),
            _ => default,
        };
        if (isSafeAreaEnabled && TryGetIntersection(rect, Screen.SafeArea, out var intersection))
        {
            rect = intersection;
        }

        return rect != default;
    }

    public static bool TryGetIntersection(Rect a, Rect b, out Rect intersection)
    {
        var min = new Vector2(Math.Max(a.X, b.X), Math.Max(a.Y, b.Y));
        var size = new Vector2(Math.Min(a.XMax, b.XMax), Math.Min(a.YMax, b.YMax)) - min;
        var overlap = size is { X: > 0, Y: > 0 };
        intersection = overlap ? new Rect(min.X, min.Y, size.X, size.Y) : default;
        return overlap;
    }

    public static bool TryGetManagedCamera(string id, [NotNullWhen(true)] out Camera? camera)
    {
        ArgumentNullException.ThrowIfNull(id);
        camera = CameraManager.IsInstanceNull ? null : CameraManager.Instance[id];
        return camera != null;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        using var size = Transform.AtFullSize();
        _position.Take(Transform.Position);
    }

    protected override void Update()
    {
        base.Update();
        if (_cameraID.Length > 0)
        {
            Transform.Position = Remap(
                _cameraID,
                _referenceResolution,
                _horizontalMode,
                _verticalMode,
                _isSafeAreaEnabled,
                _position.Original
            );
            _position.Replacement = Transform.Position;
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        using var size = Transform.AtFullSize();
        Transform.Position = _position.Original;
    }

    private static float Share(float value, float start, float size) =>
        size == 0 ? 0 : Math.Clamp((value - start) / size, 0, 1);
}
