/*
 * Replaces the title with a menu that opens web pages in the reading panel, to show which are
 * displayed and which are refused. PagesShowcase sets up the redirects, the allow list and the
 * flow node, then launches the flow; PagesMenu builds one button per case and writes the panel's
 * callbacks into a text. The page contents come from the PretendServer that the base class
 * creates.
 */
using System.Net;
using System.Numerics;
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>Opens the development server's pages in the reading panel, and some that must be refused.</summary>
[SceneName("Showcase/Pages", About = "web pages in the reading panel, and pages and redirects that are refused")]
internal sealed class PagesShowcase : GameShowcase
{
    /// <summary>The one host on the served allow list.</summary>
    public const string Home = "https://localhost/";

    /// <summary>
    /// PretendServer looks at the path and not at the host, so it would answer this address like
    /// the help page. A refusal therefore comes from the allow list, not from a missing page.
    /// </summary>
    public const string Elsewhere = "https://elsewhere.invalid/pages/help";

    /// <summary>
    /// Open relies on Server, which the base class creates only when this is true.
    /// </summary>
    protected override bool IsServed => true;

    protected override void Open()
    {
        // The override is asked before the usual responses; null lets all paths but these two
        // through to them.
        Server!.Override = static request =>
            request.RequestUri!.AbsolutePath switch
            {
                "/moved" => RedirectTo("/pages/privacy"),
                "/away" => RedirectTo(Elsewhere),
                _ => null,
            };

        // The served allow list arrives after a second, but the buttons can be used at once.
        NativeWebViewManager.Instance._configuration!.LoadFromJsonString("""{"Whitelist": ["localhost"]}""");
        var flow = FlowManager.Instance;
        // The node must be replaced before the launch, which would otherwise open the real title.
        flow.Views["MAIN_MENU"] = new ViewNode("MAIN_MENU", PagesMenu.Name, null, true, "", false);
        flow.Launch(null, null, "MAIN_MENU", useLoading: false);
    }

    /// <summary>
    /// The address may be a bare path on the same host, as for /moved, or a complete address, as
    /// for /away.
    /// </summary>
    private static HttpResponseMessage RedirectTo(string address) =>
        new(HttpStatusCode.Found) { Headers = { Location = new Uri(address, UriKind.RelativeOrAbsolute) } };
}

/// <summary>Replaces the title, and displays which callbacks of a page were called.</summary>
[SceneName(Name)]
internal sealed class PagesMenu : SceneRecipe
{
    public const string Name = "PagesMenu";

    protected override void Build()
    {
        var canvas = new SceneObject(Name).AddComponent<MenuView>().AddCanvas();
        canvas.AddFill("Ground", Paper.Ground);
        var news = canvas.AddText("News", "", Paper.Label, Paper.Blue).At(0, 260, 960, 44);
        var grid = canvas.AddRect("Choices").At(0, -100, 1000, 600).AsGrid(new Vector2(420, 76), new Vector2(16, 18));
        Add("Help", PagesShowcase.Home + "pages/help");
        Add("Privacy", PagesShowcase.Home + "pages/privacy");
        Add("Redirect", PagesShowcase.Home + "moved");
        // The first address is on the listed host, and only the redirect's target is off the list.
        Add("Redirect off the list", PagesShowcase.Home + "away");
        Add("Page off the list", PagesShowcase.Elsewhere);
        Add("Missing page", PagesShowcase.Home + "pages/none");

        void Add(string label, string address) =>
            grid.AddButton("Open " + label, label).Released += _ =>
            {
                // A press starts the text afresh and the callbacks append to it in the order they
                // arrive, for example "Help: PageLoad Close".
                news.Value = label + ":";
                NativeWebViewManager.Instance.OpenNativeWebView(
                    address,
                    NativeWebViewOption.OnPageLoad(() => news.Value += " PageLoad"),
                    NativeWebViewOption.OnTimeout(() => news.Value += " Timeout"),
                    NativeWebViewOption.OnClose(() => news.Value += " Close")
                );
            };
    }

    private sealed class MenuView : TUIView;
}
