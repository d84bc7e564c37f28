using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Calculates the viewport and the aspect ratio of cameras, so that the visible area is never wider or taller than the
/// layouts allow.
/// </summary>
public sealed class CameraSizeCalculator
{
    private const string AspectPath = "Prefabs/Cameras/CameraAspect";

    private CameraAspect? _aspectLimits;

    private float _aspectRatio;
    private Rect _viewPort = Rect.Unit;

    /// <summary>Half the visible height. It is set only while the visible width is fixed; otherwise null.</summary>
    public float? OrthographicSize { get; private set; }

    public void CalculateAspect()
    {
        if (_aspectLimits == null)
        {
            _aspectLimits = Resources.Load<CameraAspect>(AspectPath);
        }

        OrthographicSize = null;
        if (_aspectLimits == null)
        {
            return;
        }

        var screen = (float)Screen.Width / Screen.Height;
        _aspectLimits.Get(out var min, out var max);
        _viewPort = Rect.Unit;
        switch (_aspectLimits.FitTo)
        {
            case CameraDimension.Width when screen > max:
            case CameraDimension.Height when screen >= min:
                _aspectRatio = Math.Min(screen, max);
                Pillarbox(screen);
                break;
            case CameraDimension.Width:
            case CameraDimension.Height:
                _aspectRatio = Math.Max(screen, min);
                if (_aspectLimits.ChangeOrthographicSize)
                {
                    OrthographicSize = _aspectLimits.FixedCameraWidth / _aspectRatio * 0.5f;
                }

                Letterbox(screen);
                break;
        }
    }

    public void ApplyAspect(Camera camera)
    {
        if (_aspectLimits == null)
        {
            return;
        }

        if (OrthographicSize is { } size)
        {
            camera.OrthographicSize = size;
        }

        camera.Aspect = _aspectRatio;
        camera.Viewport = _viewPort;
    }

    /// <summary>Leaves bands above and below the viewport.</summary>
    private void Letterbox(float screen)
    {
        var height = screen / _aspectRatio;
        _viewPort = new Rect(0, (1 - height) * 0.5f, 1, height);
    }

    /// <summary>Leaves bands to the left and right of the viewport.</summary>
    private void Pillarbox(float screen)
    {
        var width = _aspectRatio / screen;
        _viewPort = new Rect((1 - width) * 0.5f, 0, width, 1);
    }
}
