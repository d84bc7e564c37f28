using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens pages for the game. It has no view of its own yet: the system's browser shows them, without options.</summary>
public sealed class NativeWebViewManager : SingletonComponent<NativeWebViewManager>
{
    public void OpenNativeWebView(string url, params NativeWebViewOption[] options)
    {
        if (Browser.Open(url) && url == NativeWebViewTelemetry.PrivacyPolicyUrl)
        {
            TavroTelemetry.LogEvent("MainMenu_PrivacyPolicy");
        }
    }
}
