using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Keeps a camera within the part of the display that content may use. Kept for other games.</summary>
[Requires(typeof(Camera))]
public sealed class ViewportAspectConstraint : Component
{
    /// <summary>The camera; defaults to the one on this object.</summary>
    internal Camera? _camera;

    private IDisplay? _display;

    protected override void OnActivated()
    {
        base.OnActivated();
        _display = null;
        if (CoreServices.Get<IHardwareService>()?.TryGetDevice(out _display) == true && _display is not null)
        {
            _display.AspectRatioChanged += Apply;
            Apply(_display);
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (_display is not null)
        {
            _display.AspectRatioChanged -= Apply;
        }
    }

    private void Apply(IDisplay display)
    {
        var area = display.ContentArea;
        (_camera.OrNull() ?? GetComponent<Camera>()!).Viewport = new Rect(
            area.X / Screen.Width,
            area.Y / Screen.Height,
            area.Width / Screen.Width,
            area.Height / Screen.Height
        );
    }
}
