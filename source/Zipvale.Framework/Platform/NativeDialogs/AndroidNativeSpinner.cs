using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The device's spinner. It takes all touches while it shows.</summary>
public sealed class AndroidNativeSpinner : JavaProxy, INativeSpinner
{
    private readonly JavaObject _javaObject = new("com.tavro.platforms.android.AndroidSpinnerDialog");

    public AndroidNativeSpinner()
        : base("com.tavro.platforms.android.AndroidSpinnerProxy") => _javaObject.Call("setProxy", this);

    public event Action? Hidden;

    public event Action? Shown;

    /// <summary>Whether everything below the spinner is darkened.</summary>
    public bool IsOverlayVisible
    {
        set => _javaObject.Call("setOverlayVisible", value);
    }

    public void Hide()
    {
        _javaObject.Call("dismiss");
        Hidden?.Invoke();
    }

    public void Show()
    {
        _javaObject.Call("run");
        Shown?.Invoke();
    }
}
