using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The actions that the game runs when a row of the settings is used. One that fails does not stop the others.
/// </summary>
public class SettingsFunctionHandler(Action[]? actions = null)
{
    private Action? _actions = Combine(actions);

    public void SetActions(Action[]? actions) => _actions = Combine(actions);

    public void InvokeActions() => Listeners.Notify(_actions);

    public static void TriggerFlowAction(string action, Dictionary<string, object?>? parameters = null)
    {
        if (!FlowManager.IsInstanceNull && !string.IsNullOrEmpty(action))
        {
            FlowManager.Instance.TriggerAction(action, parameters, null, LoadMode.Additive);
        }
    }

    private static Action? Combine(Action[]? actions) => (Action?)Delegate.Combine(actions);
}
