namespace Zipvale.Framework;

/// <summary>Lets a family begin anew.</summary>
public class ResetHandler(Action[]? actions) : SettingsFunctionHandler(actions)
{
    public static void TriggerCloseFlowAction() => TriggerFlowAction("CLOSE");
}
