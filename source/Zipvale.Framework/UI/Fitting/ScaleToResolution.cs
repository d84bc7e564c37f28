using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Enlarges an object so that it covers screens with another aspect ratio than the layout's.</summary>
public class ScaleToResolution : Component
{
    internal Vector2 _defaultSize = new(1024, 768);
    internal ScaleToResolutionAnchor _anchor;
    internal ScaleToResolutionType _scaleType;
    internal Camera? _cameraToUse;

    [Stored]
    private readonly LayoutValue _size = new();

    [Stored]
    private readonly LayoutValue _position = new();
    private IDisplay? _display;

    public void Scale(float width, float height)
    {
        var aspect = width / height / (_defaultSize.X / _defaultSize.Y);
        var ratio = Math.Max(aspect, 1 / aspect);
        if (_cameraToUse == null && !CameraManager.IsInstanceNull)
        {
            _cameraToUse = CameraManager.Instance.GUICamera;
        }

        if (_anchor != ScaleToResolutionAnchor.None)
        {
            var way = _cameraToUse != null && _cameraToUse.IsOrthographic ? _cameraToUse.OrthographicSize : 1;
            var direction = _anchor switch
            {
                ScaleToResolutionAnchor.Left => Vector3.UnitX,
                ScaleToResolutionAnchor.Right => -Vector3.UnitX,
                ScaleToResolutionAnchor.Bottom => Vector3.UnitY,
                _ => -Vector3.UnitY,
            };
            Transform.LocalPosition = _position.Original + direction * way * (ratio - 1);
            _position.Replacement = Transform.LocalPosition;
        }

        Transform.LocalScale =
            _size.Original
            * _scaleType switch
            {
                ScaleToResolutionType.All => new Vector3(ratio, ratio, 1),
                ScaleToResolutionType.WidthOnly => new Vector3(ratio, 1, 1),
                ScaleToResolutionType.HeightOnly => new Vector3(1, ratio, 1),
                _ => Vector3.One,
            };
        _size.Replacement = Transform.LocalScale;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _size.Take(Transform.LocalScale);
        _position.Take(Transform.LocalPosition);
        _display = RepositionToResizeCam.FindDisplay();
        if (_display is null)
        {
            Scale(Screen.Width, Screen.Height);
        }
        else
        {
            _display.AspectRatioChanged += OnAspectRatioChanged;
            OnAspectRatioChanged(_display);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _display?.AspectRatioChanged -= OnAspectRatioChanged;
    }

    private void OnAspectRatioChanged(IDisplay display) => Scale(display.ContentArea.Width, display.ContentArea.Height);
}
