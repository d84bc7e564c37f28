/*
 * Shows a dialog whose confirmation runs the actions given to the constructor; cancelling only
 * closes it.
 */
namespace Zipvale.Framework;

/// <summary>Resets the game, after a confirmation.</summary>
public class ResetHandler(Action[]? actions) : SettingsFunctionHandler(actions)
{
    public void ShowConfirmationPrompt()
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            MessageText = "RESET_ALL_CONFIRM_MSG",
            ConfirmButtonText = "CONFIRM_BUTTON_MSG",
            CancelButtonText = "CANCEL_BUTTON_MSG",
        };
        dialog.Cancelled += TriggerCloseFlowAction;
        // Handlers run in the order in which they were added, so the close action is triggered
        // before the reset actions run.
        dialog.Confirmed += TriggerCloseFlowAction;
        dialog.Confirmed += InvokeActions;
        dialog.ShowDialog();
    }

    public static void TriggerCloseFlowAction() => TriggerFlowAction("CLOSE");
}
