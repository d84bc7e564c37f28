using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Which side of the visible area has the same length on all screens of a supported shape.</summary>
public enum CameraDimension
{
    Width = 0,
    Height = 1,
}

/// <summary>The range of aspect ratios that layouts support.</summary>
public sealed class CameraAspect : DataAsset
{
    internal bool _changeOrthographicSize = true;

    /// <summary>The size of a screen with the tallest supported shape. The two sizes may also be swapped.</summary>
    internal Vector2 _screenSizeTallest = Vector2.One;

    internal Vector2 _screenSizeWidest = Vector2.One;
    internal CameraDimension _fitTo;

    /// <summary>In units of the layout.</summary>
    internal float _fixedCameraWidth = 768;

    public CameraDimension FitTo => _fitTo;

    public float FixedCameraWidth => _fixedCameraWidth;

    public bool ChangeOrthographicSize => _changeOrthographicSize;

    /// <summary>Returns the aspect ratios (width / height) of the tallest and the widest shape.</summary>
    public void Get(out float min, out float max)
    {
        var tallest = _screenSizeTallest.X / _screenSizeTallest.Y;
        var widest = _screenSizeWidest.X / _screenSizeWidest.Y;
        (min, max) = (Math.Min(tallest, widest), Math.Max(tallest, widest));
    }
}
