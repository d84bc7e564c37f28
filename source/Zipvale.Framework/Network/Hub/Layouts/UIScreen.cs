/*
 * Creates the render texture that receives the film, shows it as the image's sprite, and destroys
 * it with the component.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows a video player's picture in a canvas image, which is transparent until the first frame.</summary>
public sealed class UIScreen : Component
{
    internal TavroVideoPlayer _videoPlayer = null!;
    internal RenderTextureVideoTarget _target = null!;
    internal CanvasImage _image = null!;

    public TavroVideoPlayer VideoPlayer => _videoPlayer;

    protected override void OnCreate()
    {
        base.OnCreate();
        // The shorter screen side sets the scale: at 1080 x 1920 it is 1080 / 768 = 1.40625, so a
        // 400 x 300 image gets a 562 x 421 texture after truncation.
        var pixels = _image.RectTransform.Size * Math.Min(Screen.Width, Screen.Height) / 768;
        _target.Modified += _ => _image.Sprite = new Sprite(_target.TargetTexture!);
        _target.TargetTexture = new RenderTexture((int)pixels.X, (int)pixels.Y, hasDepth: false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_target.TargetTexture);
    }
}
