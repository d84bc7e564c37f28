using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Screens.Landing;

/// <summary>
/// When the tray is scaled, the parent of its scroll limits keeps its size. In this game, that parent also contains the
/// strip and its window, so this component scales it to the tray's height and the screen's width.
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
