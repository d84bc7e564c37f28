using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>A popup that springs open to greet a returning player.</summary>
public sealed class ReturningUsersPopupView : ZVLView
{
    public const float SHOW_DURATION = 1;

    internal Transform _visual = null!;
    internal LocalizedText _localizedText = null!;

    private Tween? _visualTweener;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        _localizedText.RefreshText();
        _visual.LocalScale = Vector3.Zero;
        _visualTweener = _visual.ScaleTo(1, SHOW_DURATION).SetEase(Ease.OutElastic);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _visualTweener?.Kill();
    }
}
