/*
 * Collects the dialog's texts and flags through setters, then `run` copies them into a new overlay
 * dialog. Texts set later appear only after another `run`, whereas `setCancelable` also updates
 * the dialog that is open. Answers go back through the proxy.
 */
namespace Zipvale.Engine.Java;

/// <summary>A message drawn over the game. The system's own message box would stop the frames and the window with them.</summary>
[JavaClass("com.tavro.platforms.android.AndroidDialog")]
internal sealed class AndroidDialog
{
    private JavaProxy? _proxy;
    private string _title = "";
    private string _message = "";
    private string[] _buttons = [];
    private bool _isCancelable = true;
    private bool _isDismissable = true;
    private SystemDialog? _shown;

    public void setProxy(JavaProxy proxy) => _proxy = proxy;

    public void setTitle(string? title) => _title = title ?? "";

    public void setMessage(string? message) => _message = message ?? "";

    /// <summary>
    /// Also makes the dialog dismissable again, so `setDismissable(false)` only lasts if it is
    /// called after this.
    /// </summary>
    public void setButtons(string texts, string delimiter) =>
        (_buttons, _isDismissable) = (texts.Split(delimiter), true);

    public void setDismissable(bool isDismissable) => _isDismissable = isDismissable;

    public void setCancelable(bool isCancelable)
    {
        _isCancelable = isCancelable;
        _shown.OrNull()?.IsCancellable = _isCancelable && _isDismissable;
    }

    public void run()
    {
        // Closes the previous dialog first, because `_shown` can only keep track of one.
        dismiss();
        _shown = SystemOverlay.Open<SystemDialog>(dialog =>
        {
            (dialog.Title, dialog.Message, dialog.Buttons) = (_title, _message, _buttons);
            dialog.IsCancellable = _isCancelable && _isDismissable;
            dialog.Answered = OnAnswered;
        });
    }

    public void dismiss() => _shown.OrNull()?.Close();

    private void OnAnswered(int button)
    {
        // Cancelling is not passed on to the proxy; only the index of a pressed button is.
        if (button != SystemDialog.Cancelled)
        {
            _proxy?.CallBack("OnButtonPressed", button);
        }
    }
}
