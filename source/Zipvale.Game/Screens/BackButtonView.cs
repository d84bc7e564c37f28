using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A screen that handles the device's back button itself. While a popup covers it, its handlers are removed: as long as
/// there is a handler, the button does not trigger the popup's default action.
/// </summary>
public abstract class BackButtonView : ZVLView
{
    private Action? _handlersSetAside;

    public override void LoseFocus(Dictionary<string, object?>? parameters)
    {
        // The race replaces its handlers when it loses the focus, because that pauses it.
        base.LoseFocus(parameters);
        _handlersSetAside += FlowManager.Instance.BackButtonReleasedAction();
        FlowManager.Instance.ClearBackButtonAction();
    }

    public override void GainFocus(Dictionary<string, object?>? parameters)
    {
        FlowManager.Instance.BackButtonReleased += _handlersSetAside;
        _handlersSetAside = null;
        base.GainFocus(parameters);
    }
}
