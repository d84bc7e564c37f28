using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Hub;

/// <summary>The green button beside a poster or a film: it fades in with the cross, and sends out rings.</summary>
internal sealed class BackToGameButton : Component
{
    private const float RingSeconds = 1.6f;

    internal CanvasImage _cross = null!;
    internal List<TUIImage> _rings = [];
    internal Transform _sections = null!;

    private CanvasGroup _group = null!;
    private float _phase;

    protected override void OnActivated()
    {
        base.OnActivated();
        _group = GetComponent<CanvasGroup>()!;

        // Icons fill an upright screen, and leave no room for this button.
        SceneObject.SetActive(_sections.GetComponentInChildren<MoreTavroPopupView>(includeInactive: true) != null);
    }

    protected override void AfterFrameUpdate()
    {
        _group.Alpha = _cross.Color.A;
        _phase += Time.UnscaledDeltaTime / RingSeconds;
        for (var i = 0; i < _rings.Count; i++)
        {
            var share = (_phase + (float)i / _rings.Count) % 1;
            var scale = float.Lerp(1.1f, 1.55f, share);
            _rings[i].Transform.LocalScale = new Vector3(scale, scale, 1);
            _rings[i].Color = Color.White.WithAlpha(0.7f * (1 - share));
        }
    }
}
