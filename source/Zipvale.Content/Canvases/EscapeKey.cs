using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>
/// Lets the back button press one of the view's buttons while the view is on top, instead of the flow's default action.
/// </summary>
internal sealed class EscapeKey : ViewComponent
{
    internal TUIButton _button = null!;

    public override void OnViewOpened() => Listen(CurrentView!.State == ViewStateId.Opened);

    public override void OnFocusGain() => OnViewOpened();

    public override void LoseFocus(Dictionary<string, object?>? parameters) => Listen(false);

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Listen(false);
    }

    private void Listen(bool isListening)
    {
        if (FlowManager.IsInstanceNull)
        {
            return;
        }

        FlowManager.Instance.BackButtonReleased -= Press;
        if (isListening)
        {
            FlowManager.Instance.BackButtonReleased += Press;
        }
    }

    private void Press()
    {
        if (_button.IsActiveAndEnabled)
        {
            _button.OnSubmit();
        }
    }
}
