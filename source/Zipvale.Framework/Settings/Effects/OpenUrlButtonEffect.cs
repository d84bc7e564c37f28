/*
 * Opens the address that belongs to a SettingsUrlType, in the native web view or through the
 * platform's URI handler. After the gate, OnAgeGateSuccess calls the public OpenUrl, which passes
 * the address to the virtual overload; subclasses can replace the address there, or the script in
 * ProcessJavascript.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens one of the settings' addresses.</summary>
public class OpenUrlButtonEffect : AgeGateButtonEffect
{
    internal SettingsUrlType _urlType;
    internal bool _useNativeWebView;
    internal TextAsset? _javascriptSource;

    public static string GetUrl(SettingsConfiguration? configuration, SettingsUrlType type) =>
        configuration.OrNull()?.GetUrl(type) ?? "";

    public void OpenUrl() => OpenUrl(GetUrl(Configuration, _urlType), _useNativeWebView);

    protected override bool ArePreconditionsSatisfied() => IsOnline();

    protected override void OnAgeGateSuccess() => OpenUrl();

    protected virtual void OpenUrl(string url, bool useNativeView)
    {
        // GetUrl gives "" for a missing configuration or address; nothing opens then.
        if (url.Length == 0)
        {
            return;
        }

        if (useNativeView)
        {
            // The script is used only in the native view, and an empty one adds no option.
            NativeWebViewManager.Instance.OpenNativeWebView(
                url,
                _javascriptSource.OrNull()?.Text is { Length: > 0 } script
                    ? [NativeWebViewOption.Javascript(ProcessJavascript(script))]
                    : []
            );
        }
        else
        {
            CoreServices.Get<IPlatformService>()?.UriHandler?.Open(url);
        }
    }

    protected virtual string ProcessJavascript(string source) => source;
}
