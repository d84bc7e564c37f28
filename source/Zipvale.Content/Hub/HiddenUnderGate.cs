using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Hub;

/// <summary>Fades out the hub's content while a gate is open, so that no dead buttons show through.</summary>
[Requires(typeof(CanvasGroup))]
internal sealed class HiddenUnderGate : Component
{
    private const float FadeSeconds = 0.1f;

    protected override void AfterFrameUpdate()
    {
        var group = GetComponent<CanvasGroup>()!;
        var isCovered = !FlowManager.IsInstanceNull && FlowManager.Instance.CurrentView is AgeGateView;
        group.Alpha = Math.Clamp(group.Alpha + (isCovered ? -1 : 1) * Time.UnscaledDeltaTime / FadeSeconds, 0, 1);
    }
}
