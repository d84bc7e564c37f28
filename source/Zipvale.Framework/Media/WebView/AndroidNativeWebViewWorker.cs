/*
 * Forwards page requests to a Java controller and keeps single-touch mode on while a page is
 * shown. OpenURL begins that mode, and closing ends it before the manager is told, so callbacks
 * that run on Close already have multi-touch back. Requests that the plug-in cannot serve only log
 * a warning.
 */
using System.Runtime.CompilerServices;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows pages through the device's plug-in, which supports neither scripts nor options.</summary>
public sealed class AndroidNativeWebViewWorker : INativeWebViewWorker
{
    private static JavaClass Controller => new("com.tavro.webviews.NativeWebViewController");

    public static void OpenURL(string url)
    {
        Controller.Call("ShowWebView", url);
        SingleTouch.Begin(typeof(AndroidNativeWebViewWorker));
    }

    public static void CloseView()
    {
        Controller.Call("HideWebView");
        RestoreMultiTouch();
        NativeWebViewManager.Deliver(NativeWebViewCallbackKey.Close);
    }

    public static void SetupPageLoadJavascript(string javascriptSource) => WarnNotImplemented();

    /// <summary>
    /// The method's own name is the plug-in's method name, so renaming it here breaks the call.
    /// </summary>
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
    /// CloseView and the manager's Close handler both call this, so one close can end the mode
    /// twice. Begin and End must pass the same type as key.
    /// </summary>
    internal static void RestoreMultiTouch() => SingleTouch.End(typeof(AndroidNativeWebViewWorker));

    private static void WarnNotImplemented([CallerMemberName] string method = "") =>
        Zazoriv.LogWarningFormat(NativeWebViewManager.LogTag, "Method {0} is not implemented on this platform", method);
}
