using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Which side of the visible area keeps its length on all screens.</summary>
public enum CameraDimension
{
    Width = 0,
    Height = 1,
}

/// <summary>The shapes of screens that layouts are made for.</summary>
public sealed class CameraAspect : DataAsset
{
    internal bool _changeOrthographicSize = true;

    /// <summary>A sample screen of the tallest shape; the two may also stand the other way round.</summary>
    internal Vector2 _screenSizeTallest = Vector2.One;

    internal Vector2 _screenSizeWidest = Vector2.One;
    internal CameraDimension _fitTo;

    /// <summary>In units of the layout.</summary>
    internal float _fixedCameraWidth = 768;

    public CameraDimension FitTo => _fitTo;

    public float FixedCameraWidth => _fixedCameraWidth;

    public bool ChangeOrthographicSize => _changeOrthographicSize;

    /// <summary>Width by height of the tallest and of the widest shape.</summary>
    public void Get(out float min, out float max)
    {
        var tallest = _screenSizeTallest.X / _screenSizeTallest.Y;
        var widest = _screenSizeWidest.X / _screenSizeWidest.Y;
        (min, max) = (Math.Min(tallest, widest), Math.Max(tallest, widest));
    }
}
