using Zipvale.Engine;
using static Zipvale.Framework.TavroNetworkHubButtonService;

namespace Zipvale.Framework;

/// <summary>
/// The hub button's transition between two icons. This base class has no effect: the icon only changes when the button
/// is shown again.
/// </summary>
public class TavroNetworkHubButtonUIEffect : Component
{
    // For effects that move the button.
    internal InterpolationEaseInOutType _easeType = InterpolationEaseInOutType.Quad;
    internal bool _canPause = true;
    protected Tween? _currentTween;

    protected TavroNetworkHubButton? _tavroNetworkHubButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _tavroNetworkHubButton = GetComponent<TavroNetworkHubButton>();
        if (_tavroNetworkHubButton == null)
        {
            Zazoriv.LogException("Cannot find component", this);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _currentTween?.Kill();
    }

    public virtual void StartEffect() { }

    public virtual void PlaySlideEffect() { }

    public virtual void StopEffect(bool stopAnimation)
    {
        if (stopAnimation)
        {
            _currentTween?.Kill();
        }
    }

    protected virtual bool CanSwitchIcon() => true;

    protected virtual void ChangeIcon()
    {
        if (CanSwitchIcon())
        {
            _tavroNetworkHubButton.OrNull()?.SetCurrentStatus(TavroNetworkHubButtonStatus.SWITCH_ICON);
        }
    }
}
