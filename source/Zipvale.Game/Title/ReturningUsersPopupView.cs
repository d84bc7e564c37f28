using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>A popup that springs open to greet a returning player, and closes by itself if nobody taps.</summary>
public sealed class ReturningUsersPopupView : ZVLView
{
    public const float SHOW_DURATION = 1;
    private const float STAY_DURATION = 4;

    internal Transform _visual = null!;
    internal LocalizedText _localizedText = null!;

    private readonly Timer _stayTimer = new(STAY_DURATION);
    private Tween? _visualTweener;

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        _localizedText.RefreshText();
        _visual.LocalScale = Vector3.Zero;
        _visualTweener = _visual.ScaleTo(1, SHOW_DURATION).SetEase(Ease.OutElastic);
        _stayTimer.OnDone = static () => FlowManager.Instance.TriggerAction(GameConstants.FLOW_CLOSE_KEY);
        _stayTimer.Start();
    }

    protected override void Update()
    {
        base.Update();
        var flow = FlowManager.Instance;
        // "CLOSE" closes whatever is on top, so no time passes while something covers the popup or is about to.
        if (!flow.IsBusy && flow.CurrentView == this)
        {
            _stayTimer.Update();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _visualTweener?.Kill();
    }
}
