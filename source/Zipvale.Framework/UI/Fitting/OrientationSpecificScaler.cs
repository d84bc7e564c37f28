using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Scales an object only on portrait screens, or only on landscape screens. Kept for other games.</summary>
public class OrientationSpecificScaler : Component
{
    internal Orientation _orientation;
    internal Vector3 _scale = Vector3.One;

    [Stored]
    private readonly LayoutValue _size = new();
    private IDisplay? _display;

    public enum Orientation
    {
        Landscape = 0,
        Portrait = 1,
    }

    /// <summary>Returns whether the screen has this orientation. A square screen has neither.</summary>
    public static bool IsEqualToScreenOrientation(Orientation orientation) =>
        orientation == Orientation.Portrait ? Screen.Width < Screen.Height : Screen.Width > Screen.Height;

    protected override void OnCreate()
    {
        base.OnCreate();
        _size.Take(Transform.LocalScale);
        _display = RepositionToResizeCam.FindDisplay();
        if (_display is not null)
        {
            _display.AspectRatioChanged += OnAspectRatioChanged;
            OnAspectRatioChanged(_display);
        }
        else
        {
            Fit(IsEqualToScreenOrientation(_orientation));
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _display?.AspectRatioChanged -= OnAspectRatioChanged;
    }

    private void OnAspectRatioChanged(IDisplay display) =>
        Fit(display.ContentAspectRatio < 1 == (_orientation == Orientation.Portrait));

    private void Fit(bool isScaled)
    {
        Transform.LocalScale = isScaled ? _size.Original * _scale : _size.Original;
        _size.Replacement = Transform.LocalScale;
    }
}
