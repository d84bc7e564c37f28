namespace Zipvale.Framework;

/// <summary>The platform's implementation behind <see cref="NativeWebViewManager"/>.</summary>
public interface INativeWebViewWorker
{
    static abstract void OpenURL(string url);

    /// <summary>Closes the page. The manager receives the "Close" event before this method returns.</summary>
    static abstract void CloseView();

    static abstract void SetupPageLoadJavascript(string javascriptSource);

    static abstract void SetupDomainBlacklist(string text);

    static abstract void SetupDomainWhitelist(string text);

    static abstract void SetupAllowScrolling(bool flag);

    static abstract void SetupAllowZooming(bool flag);

    static abstract string GetCurrentURL();
}
