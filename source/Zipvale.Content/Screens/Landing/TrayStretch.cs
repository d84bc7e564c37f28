using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens.Landing;

/// <summary>
/// The tray's scale is taken back from the limits of its row. This gives it to them again in height, and makes them as wide
/// as the screen: the strip and its window lie within them.
/// </summary>
internal sealed class TrayStretch : Component
{
    internal Transform _stretched = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        GetComponent<CrossPromoUI>()!.TrayScaleChange += Stretch;
    }

    private void Stretch(float scale)
    {
        if (!CameraManager.IsInstanceNull && CameraManager.Instance.GUICamera.OrNull() is { } camera)
        {
            _stretched.LocalScale = new Vector3(camera.Aspect * 768 / ScreenShapes.Width, scale, scale);
        }
    }
}
