using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A hub button whose icon is an image on a canvas.</summary>
public class TavroNetworkHubButtonCanvas : TavroNetworkHubButton
{
    internal Collider2D? _buttonCollider2D;

    /// <summary>Shows the icon. If this is null, the touch widget's image is used instead.</summary>
    internal CanvasImage? _buttonImage;

    public Collider2D? ButtonCollider2D => _buttonCollider2D;

    public override float ButtonColliderWidth => 2 * (_buttonCollider2D.OrNull()?.Bounds.Extents.X ?? 0);

    public override Material? ButtonRendererMaterial => _buttonImage.OrNull()?.Material;

    protected override void AssignRenderer() =>
        _buttonImage = _buttonImage.OrNull() ?? Button.GetComponent<CanvasImage>();

    /// <summary>Makes the canvas redraw the image, which happens whenever the image is enabled.</summary>
    protected override void RefreshRenderer()
    {
        if (_buttonImage != null)
        {
            _buttonImage.IsEnabled = false;
            _buttonImage.IsEnabled = true;
        }
    }
}
