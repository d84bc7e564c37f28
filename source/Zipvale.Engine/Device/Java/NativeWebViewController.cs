namespace Zipvale.Engine.Java;

/// <summary>
/// Shows web pages in a reading panel: a browser cannot be embedded in the window, and the system's own browser would
/// ignore the domain lists.
/// </summary>
[JavaClass("com.tavro.webviews.NativeWebViewController")]
internal static class NativeWebViewController
{
    private static DomainLists s_nextLists = DomainLists.None;
    private static PagePanel? s_panel;

    static NativeWebViewController() => Application.WorldEmptied += static () => s_nextLists = DomainLists.None;

    /// <summary>Sets a list of hosts, separated by commas, for the next page and the pages that it links to.</summary>
    public static void SetupDomainWhitelist(string? text) =>
        s_nextLists = s_nextLists with { Allowed = DomainLists.Split(text) };

    /// <inheritdoc cref="SetupDomainWhitelist"/>
    public static void SetupDomainBlacklist(string? text) =>
        s_nextLists = s_nextLists with { Blocked = DomainLists.Split(text) };

    /// <summary>Shows a page, in place of an open one.</summary>
    public static void ShowWebView(string? url)
    {
        HideWebView();
        s_panel = SystemOverlay.Open<PagePanel>(panel =>
        {
            (panel.Address, panel.Lists) = (url ?? "", s_nextLists);
            panel.Shown = static () => Report("PageLoad");
            panel.Dismissed = static () => Report("Close");
            panel.Failed = static reason =>
            {
                Log.Warning($"A page was not shown. {reason}");
                Report("Timeout");

                // The game ignores touches until it receives this, even on its no-internet dialog.
                Report("Close");
            };
        });
        s_nextLists = DomainLists.None;
    }

    /// <summary>Closes the page without a callback, because the game itself has requested it.</summary>
    public static void HideWebView() => s_panel.OrNull()?.Close();

    private static void Report(string callbackName) =>
        MainThread.Post(() => Messages.Send("NativeWebViewManager", "HandleWebViewCallback", callbackName));
}
