/*
 * Stands in for a real web view by logging some of the setup calls and doing nothing for the rest.
 * OpenURL shows no page, and GetCurrentURL returns an empty string.
 */
namespace Zipvale.Framework;

/// <summary>The worker for platforms without a web view; it shows nothing. Kept for other games.</summary>
public sealed class DefaultNativeWebViewWorker : INativeWebViewWorker
{
    public static void OpenURL(string url) { }

    /// <summary>
    /// Close is still reported, because the manager enables the suspended event systems and runs
    /// the user's close callback only on that event.
    /// </summary>
    public static void CloseView() => NativeWebViewManager.Deliver(NativeWebViewCallbackKey.Close);

    public static void SetupPageLoadJavascript(string javascriptSource) => Log("Setting Page Load Javascript Source");

    public static void SetupDomainBlacklist(string text) => Log("Setting Domain Blacklist");

    public static void SetupDomainWhitelist(string text) => Log("Setting Domain Whitelist");

    public static void SetupAllowScrolling(bool flag) => Log("Setting Allow Scrolling");

    public static void SetupAllowZooming(bool flag) { }

    public static string GetCurrentURL() => "";

    private static void Log(string message) => Zazoriv.Log(NativeWebViewManager.LogTag, message);
}
