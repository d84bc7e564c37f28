namespace Zipvale.Engine.Java;

/// <summary>A spinner drawn over the game.</summary>
[JavaClass("com.tavro.platforms.android.AndroidSpinnerDialog")]
internal sealed class AndroidSpinnerDialog
{
    private bool _isOverlayVisible = true;
    private SystemSpinner? _shown;

    /// <summary>Does nothing, because a spinner has nothing to report.</summary>
    public void setProxy(JavaProxy proxy) { }

    public void setOverlayVisible(bool isVisible)
    {
        _isOverlayVisible = isVisible;
        if (_shown != null)
        {
            run();
        }
    }

    public void run()
    {
        dismiss();
        _shown = SystemOverlay.Open<SystemSpinner>(spinner => spinner.IsShaded = _isOverlayVisible);
    }

    public void dismiss() => _shown.OrNull()?.Close();
}
