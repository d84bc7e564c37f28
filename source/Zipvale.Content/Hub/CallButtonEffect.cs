using Zipvale.Framework;

namespace Zipvale.Content.Hub;

/// <summary>Binds a template's button to methods of the same template: each copy calls its own.</summary>
internal sealed class CallButtonEffect : TUIButtonEffect
{
    internal List<Action> _calls = [];

    protected override void OnButtonReleased(ITUIButton button) => _calls.ForEach(static call => call());
}
