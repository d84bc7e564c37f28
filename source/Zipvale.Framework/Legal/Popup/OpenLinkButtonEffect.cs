using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens a link of the legal notice when its button is released, with the pointer or with a key.</summary>
public class OpenLinkButtonEffect : TUIButtonEffect
{
    internal TUIText? _text;

    public string URL { get; set; } = "";

    public bool UseAgeGate { get; set; } = true;

    public LegalPopupConfiguration.LinkTag Tag { get; set; }

    protected override void OnButtonReleased(ITUIButton button)
    {
        if (NetworkReachabilityDialog.EvaluateConnectivity(null, null))
        {
            AgeGateBuilder.Guard(UseAgeGate, OpenURL);
        }
    }

    protected virtual void OpenURL()
    {
        LogTelemetry();
        if (Tag != LegalPopupConfiguration.LinkTag.Undefined)
        {
            LegalRequirementsManager.AddClick(Tag);
        }

        NativeWebViewManager.Instance.OpenNativeWebView(URL);
    }

    protected virtual void LogTelemetry() =>
        LegalPopupTelemetry.LogEvent("Link", new() { ["Link"] = _text.OrNull()?.Value ?? "" });
}
