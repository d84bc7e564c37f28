using Zipvale.Framework;

namespace Zipvale.Content.Hub;

/// <summary>
/// Calls methods of a template's components when its button is released. In a copy of the template, the button calls
/// the methods of the copy's components.
/// </summary>
internal sealed class CallButtonEffect : TUIButtonEffect
{
    internal List<Action> _calls = [];

    protected override void OnButtonReleased(ITUIButton button) => _calls.ForEach(static call => call());
}
