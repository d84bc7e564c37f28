using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens the links inside the text beside it; their ids are the text keys of the configuration's links.</summary>
public sealed class LinkHandler : Component, IPressHandler
{
    internal TUIText _text = null!;
    internal bool _useWebView = true;

    public void OnPointerClick(PointerEvent pointer)
    {
        var configuration = LegalRequirementsManager.Configuration;
        if (
            configuration == null
            || _text.LinkAt(pointer.Position) is not { } id
            || !NetworkReachabilityDialog.EvaluateConnectivity(null, null)
        )
        {
            return;
        }

        if (configuration.Links.FirstOrDefault(link => link.TextKey == id) is not { } item)
        {
            Zazoriv.LogWarning($"The legal notice has no link \"{id}\".", this);
            return;
        }

        AgeGateBuilder.Guard(configuration.LinksUseAgeGate, () => OpenLink(item));
        LegalPopupTelemetry.LogEvent("Link", new() { ["Link"] = item.Tag.ToString() });
    }

    private void OpenLink(LegalPopupConfiguration.PopupItem item)
    {
        LegalRequirementsManager.AddClick(item.Tag);
        if (_useWebView)
        {
            NativeWebViewManager.Instance.OpenNativeWebView(item.UrlMap.Url);
        }
        else
        {
            Browser.Open(item.UrlMap.Url);
        }
    }
}
