using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Opens the links inside the text on its object; their ids are the text keys of the configuration's links.
/// </summary>
public sealed class LinkHandler : Component, IPressHandler
{
    internal TUIText _text = null!;
    internal string _localizationKey = "";
    internal bool _useWebView = true;

    /// <summary>The key of the initial text; empty if the screen sets the text.</summary>
    public string LocalizationKey => _localizationKey;

    protected override void OnCreate()
    {
        base.OnCreate();
        LocalizeText();
    }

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

    private void LocalizeText()
    {
        if (_localizationKey.Length > 0)
        {
            _text.SetLocalizationKey(_localizationKey);
        }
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
