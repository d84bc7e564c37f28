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

    /// <summary>Hosts with commas between them. They hold for the next page and for all that it leads to.</summary>
    public static void SetupDomainWhitelist(string? text) =>
        s_nextLists = s_nextLists with { Allowed = DomainLists.Split(text) };

    /// <inheritdoc cref="SetupDomainWhitelist"/>
    public static void SetupDomainBlacklist(string? text) =>
        s_nextLists = s_nextLists with { Blocked = DomainLists.Split(text) };

    /// <summary>Takes the place of a page that is open.</summary>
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

    /// <summary>Reports nothing: the game itself has asked for it.</summary>
    public static void HideWebView() => s_panel.OrNull()?.Close();

    private static void Report(string callbackName) =>
        MainThread.Post(() => Messages.Send("NativeWebViewManager", "HandleWebViewCallback", callbackName));
}
