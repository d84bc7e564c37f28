using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps an object at the same share of the screen as it has of the layout: what is in a corner stays in the corner.
/// </summary>
public class ScreenAnchor : Component
{
    internal string _cameraID = "GUICamera";

    /// <summary>Size of the layout around the world's middle.</summary>
    internal Vector2 _referenceResolution = new(1024, 768);

    internal RemapMode _horizontalMode = RemapMode.Viewport;
    internal RemapMode _verticalMode = RemapMode.Viewport;
    internal bool _isSafeAreaEnabled = true;

    private Vector3 _initialPosition;

    public enum RemapMode
    {
        /// <summary>Stays as in the layout.</summary>
        None = 0,

        Screen = 1,

        /// <summary>The part of the screen that the camera fills.</summary>
        Viewport = 2,
    }

    /// <summary>Where a place of the layout is on this screen; unchanged without the camera.</summary>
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

    /// <summary>From a share of one rectangle to the same share of another one in pixels, held at its edges.</summary>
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

    /// <summary>The pixels of a mode; false when there are none.</summary>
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
        _initialPosition = Transform.Position;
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
                _initialPosition
            );
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Transform.Position = _initialPosition;
    }

    private static float Share(float value, float start, float size) =>
        size == 0 ? 0 : Math.Clamp((value - start) / size, 0, 1);
}
