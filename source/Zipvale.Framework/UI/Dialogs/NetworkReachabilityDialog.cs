namespace Zipvale.Framework;

/// <summary>Checks for internet access, and shows a dialog when there is none.</summary>
public static class NetworkReachabilityDialog
{
    public static class LocalizationKeys
    {
        public const string DialogConfirmButton = "CONFIRM_BUTTON_MSG";
        public const string NetworkUnreachableDialogMessage = "NO_INTERNET2_POPUP_MSG_2";
        public const string NetworkUnreachableDialogTitle = "NO_INTERNET2_POPUP_MSG";
    }

    /// <summary>Returns whether the internet can be reached. If not, shows a dialog.</summary>
    /// <param name="onNetworkUnreachable">Called when the dialog closes, not now.</param>
    public static bool EvaluateConnectivity(Action? onNetworkReachable, Action? onNetworkUnreachable)
    {
        if (TavroInternetReachability.Instance.IsInternetReachable)
        {
            onNetworkReachable?.Invoke();
            return true;
        }

        ShowNetworkUnreachable(onNetworkUnreachable);
        return false;
    }

    public static void ShowNetworkUnreachable(Action? onClosed)
    {
        var dialog = new DialogBuilder
        {
            IsLocalized = true,
            ConfirmButtonText = LocalizationKeys.DialogConfirmButton,
            MessageText = LocalizationKeys.NetworkUnreachableDialogMessage,
            TitleText = LocalizationKeys.NetworkUnreachableDialogTitle,
        };
        dialog.Confirmed += TriggerCloseFlowAction;
        dialog.Closed += onClosed;
        dialog.ShowDialog();
    }

    public static void TriggerCloseFlowAction() => DialogBuilder.CloseDialog();
}
