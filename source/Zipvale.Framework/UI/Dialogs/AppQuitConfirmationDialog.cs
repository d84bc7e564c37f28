using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Asks whether to leave the game. Confirming sends the game to the background, but does not end it.</summary>
public sealed class AppQuitConfirmationDialog : IConfirmationDialog
{
    private const string DelayId = nameof(AppQuitConfirmationDialog);

    /// <summary>Real seconds in which the dialog leaves the screen.</summary>
    private const float SuspendDelay = 0.5f;

    public void Show()
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            MessageText = "QUIT_CONFIRMATION_MESSAGE",
            ConfirmButtonText = "CONFIRM_BUTTON_MSG",
            CancelButtonText = "CANCEL_BUTTON_MSG",
        };
        dialog.Confirmed += SuspendProcessAfterDelay;
        dialog.Cancelled += TriggerCloseAction;
        dialog.ShowDialog();
    }

    public static void TriggerCloseAction()
    {
        Tweens.Kill(DelayId);
        DialogBuilder.CloseDialog();
    }

    public static void SuspendProcessAfterDelay()
    {
        TriggerCloseAction();
        Tweens.Delay(SuspendDelay, SuspendProcess).SetUnscaled().SetId(DelayId);
    }

    public static void SuspendProcess()
    {
        using var activity = JavaObject.CurrentActivity;
        activity?.Call<bool>("moveTaskToBack", true);
    }
}
