namespace Zipvale.Engine.Java;

/// <summary>
/// Shows web pages in a reading panel: no browser fits inside the window, and the system's own obeys no list.
/// </summary>
[JavaClass("com.tavro.webviews.NativeWebViewController")]
internal static class NativeWebViewController
{
    private static DomainLists s_nextLists = DomainLists.None;
    private static PagePanel? s_panel;

    static NativeWebViewController() => Application.WorldEmptied += static () => s_nextLists = DomainLists.None;

    /// <summary>Comma-separated hosts. They apply to the next page and to all that it links to.</summary>
    public static void SetupDomainWhitelist(string? text) =>
        s_nextLists = s_nextLists with { Allowed = DomainLists.Split(text) };

    /// <inheritdoc cref="SetupDomainWhitelist"/>
    public static void SetupDomainBlacklist(string? text) =>
        s_nextLists = s_nextLists with { Blocked = DomainLists.Split(text) };

    /// <summary>Replaces an open page.</summary>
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

                // Until it is notified the game takes no touches, not even on its no-internet dialog.
                Report("Close");
            };
        });
        s_nextLists = DomainLists.None;
    }

    /// <summary>Reports nothing: the game itself has requested it.</summary>
    public static void HideWebView() => s_panel.OrNull()?.Close();

    private static void Report(string callbackName) =>
        MainThread.Post(() => Messages.Send("NativeWebViewManager", "HandleWebViewCallback", callbackName));
}
