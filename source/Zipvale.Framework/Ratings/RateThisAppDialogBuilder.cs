namespace Zipvale.Framework;

/// <summary>The dialog that offers to rate the game, where the store has no prompt of its own.</summary>
public sealed class RateThisAppDialogBuilder
{
    public event Action? Closed;

    public bool UseAgeGate { get; set; } = true;

    public int MaxAgeGateAttempts { get; set; } = 2;

    public void Show()
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            IsInternetEnabled = true,
            TitleText = "RATE_APP_BTN",
            MessageText = "RATE_THIS_APP_MSG",
            ConfirmButtonText = "RATE_THIS_APP_YES",
        };
        dialog.Confirmed += OnConfirmButtonPressed;
        dialog.Closed += Closed;
        dialog.ShowDialog();
    }

    public static void ShowAgeGate(int maxAttempts, Action? onFailed, Action? onSucceeded)
    {
        var gate = new AgeGateBuilder { MaxAttempts = maxAttempts };
        gate.Failed += onFailed;
        gate.Succeeded += onSucceeded;
        gate.ShowAgeGate();
    }

    public static void RateApp()
    {
        if (!RateThisAppManager.IsInstanceNull)
        {
            RateThisAppManager.Instance.HandleRateItPressed();
            CloseView();
        }
    }

    /// <summary>
    /// Closes the dialog if it is still open. After an age gate, it may already be closed, and the view below must stay
    /// open.
    /// </summary>
    public static void CloseView()
    {
        if (!FlowManager.IsInstanceNull && FlowManager.Instance.CurrentView is DialogPromptView)
        {
            DialogBuilder.CloseDialog();
        }
    }

    private void OnConfirmButtonPressed()
    {
        if (UseAgeGate)
        {
            ShowAgeGate(MaxAgeGateAttempts, CloseView, RateApp);
        }
        else
        {
            RateApp();
        }
    }
}
