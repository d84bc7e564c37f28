namespace Zipvale.Framework;

/// <summary>Sets the dialog that asks whether to leave the game when the back button is pressed.</summary>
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
