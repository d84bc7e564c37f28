namespace Zipvale.Framework;

/// <summary>Gives the flow the dialog that it shows when there is no way further back.</summary>
public sealed class LaunchAndroidAction : ScriptableAction
{
    public override void Invoke()
    {
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.AppQuitConfirmationDialog = new AppQuitConfirmationDialog();
        }
    }
}
