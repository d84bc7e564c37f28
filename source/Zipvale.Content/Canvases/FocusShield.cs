using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>
/// Disables a screen's touch blocker while another view covers the screen. Because of its high priority, the blocker
/// would otherwise block that view's sprites too.
/// </summary>
internal sealed class FocusShield : ViewComponent
{
    public override void OnFocusLost() => GetComponent<BoxCollider>()!.IsEnabled = false;

    public override void GainFocus(Dictionary<string, object?>? parameters) =>
        GetComponent<BoxCollider>()!.IsEnabled = true;
}
