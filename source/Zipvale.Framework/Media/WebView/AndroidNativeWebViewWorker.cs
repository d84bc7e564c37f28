using System.Runtime.CompilerServices;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows pages through the device's plug-in, which supports neither scripts nor options.</summary>
public sealed class AndroidNativeWebViewWorker : INativeWebViewWorker
{
    /// <summary>Whether multi-touch was on before the open page switched it off.</summary>
    private static bool s_wasMultiTouchEnabled;

    static AndroidNativeWebViewWorker() => Application.WorldEmptied += static () => s_wasMultiTouchEnabled = false;

    private static JavaClass Controller => new("com.tavro.webviews.NativeWebViewController");

    public static void OpenURL(string url)
    {
        Controller.Call("ShowWebView", url);
        s_wasMultiTouchEnabled |= Input.IsMultiTouchEnabled;
        Input.IsMultiTouchEnabled = false;
    }

    public static void CloseView()
    {
        Controller.Call("HideWebView");
        RestoreMultiTouch();
        NativeWebViewManager.Deliver(NativeWebViewCallbackKey.Close);
    }

    public static void SetupPageLoadJavascript(string javascriptSource) => WarnNotImplemented();

    public static void SetupDomainBlacklist(string text) => Controller.Call(nameof(SetupDomainBlacklist), text);

    public static void SetupDomainWhitelist(string text) => Controller.Call(nameof(SetupDomainWhitelist), text);

    public static void SetupAllowScrolling(bool flag) => WarnNotImplemented();

    public static void SetupAllowZooming(bool flag) => WarnNotImplemented();

    public static string GetCurrentURL()
    {
        WarnNotImplemented();
        return "";
    }

    /// <summary>
    /// Switches multi-touch on if it was on before, but never off: an age gate that was open when the page opened may
    /// have switched it on since.
    /// </summary>
    internal static void RestoreMultiTouch()
    {
        Input.IsMultiTouchEnabled |= s_wasMultiTouchEnabled;
        s_wasMultiTouchEnabled = false;
    }

    private static void WarnNotImplemented([CallerMemberName] string method = "") =>
        Zazoriv.LogWarningFormat(NativeWebViewManager.LogTag, "Method {0} is not implemented on this platform", method);
}
