using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Makes the canvas on its object fill the view of one of the program's two cameras. Kept for other games.
/// </summary>
[Requires(typeof(Canvas))]
public sealed class TavroUICanvasSetup : Component
{
    internal CameraTypes _cameraToAttachTo;

    public enum CameraTypes
    {
        Main = 0,
        GUI = 1,
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        var canvas = GetComponent<Canvas>()!;
        canvas.RenderMode = CanvasRenderMode.ScreenSpaceCamera;
        canvas.RenderCamera = _cameraToAttachTo switch
        {
            CameraTypes.Main => CameraManager.Instance.MainCamera,
            CameraTypes.GUI => CameraManager.Instance.GUICamera,
            _ => canvas.RenderCamera,
        };
    }
}
