using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>Hides a popup's canvas until its view opens, then fades it in while the panel grows.</summary>
internal sealed class PanelEntrance : ViewComponent
{
    private CanvasGroup Group => SceneObject.GetComponentInParent<CanvasGroup>()!;

    public override void OnViewLoading(Dictionary<string, object?>? parameters) => Group.Alpha = 0;

    public override void OpenView(Dictionary<string, object?>? parameters)
    {
        Tweens.Float(0, 1, 0.1f, alpha => Group.Alpha = alpha, this).SetUnscaled();
        Tweens.Float(0.94f, 1, 0.15f, scale => Transform.LocalScale = new Vector3(scale, scale, 1), this).SetUnscaled();
    }
}
