/*
 * Drives the in-game web view from opening an address to closing the page, without a network. The
 * constructor answers requests by their path, and notes the host asked in _asked. Open registers
 * callbacks that write to _heard, so tests run frames until something is heard and then compare
 * the order of events. While a page is open, the game's controls and multi-touch are expected to
 * be off, and several tests check that they come back. Reading HTML into blocks is tested directly
 * through PageReader.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Numerics;
using System.Text;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Analytics;

namespace Zipvale.Framework.Tests.Media;

public class WebViewTests : WorldTest
{
    private const string Home = "https://tavro.example/";
    /// <summary>
    /// The same domain stands in both lists, so the cases that show it prove that a filled allow
    /// list wins over the block list.
    /// </summary>
    private const string AllowList =
        """{"Whitelist": ["tavro.example", "other.example"], "Blacklist": ["tavro.example"]}""";
    private const string BlockList = """{"Whitelist": [], "Blacklist": ["Evil.example"]}""";

    private readonly EventSystem _controls;
    private readonly List<string> _heard = [];
    /// <summary>
    /// Hosts of the requests that were answered, which shows whether a refused redirect was ever
    /// followed.
    /// </summary>
    private readonly List<string> _asked = [];
    private string _html = "<p>Hello</p>";

    public WebViewTests()
    {
        DataServerClient.IsOffline = true;
        _controls = new SceneObject("Controls").AddComponent<EventSystem>();
        AnswerRequests(request =>
        {
            var address = request.RequestUri!;
            _asked.Add(address.Host);
            return address.AbsolutePath switch
            {
                "/to" => new(HttpStatusCode.Found) { Headers = { Location = new Uri(address.Query[1..]) } },
                "/loop" => new(HttpStatusCode.Found) { Headers = { Location = address } },
                "/missing" => new(HttpStatusCode.NotFound) { Content = Html("<p>Gone</p>") },
                "/picture" => new() { Content = new StringContent("GIF89a", new MediaTypeHeaderValue("image/gif")) },
                "/huge" => new() { Content = Html(new string('a', PageLoad.LongestPage + 1)) },
                "/deep" => new() { Content = Html(string.Concat(Enumerable.Repeat("<span>", 5000))) },
                "/second" => new() { Content = Html("<h1>Second</h1>") },
                _ => new() { Content = Html(_html) },
            };
        });
    }

    private static NativeWebViewManager Manager => NativeWebViewManager.Instance;

    private static bool IsPanelOpen => SceneObject.Find(nameof(PagePanel)) != null;

    /// <summary>
    /// Skips the panel's first text, which is not part of the page's blocks. Needs an open panel.
    /// </summary>
    private static List<CanvasText> Texts =>
        SceneObject.Find(nameof(PagePanel))!.GetComponentsInChildren<CanvasText>()[1..];

    [Theory]
    [InlineData(AllowList, Home, true)]
    [InlineData(AllowList, "https://HELP.tavro.example./a", true)]
    [InlineData(AllowList, Home + "to?https://other.example/", true)]
    [InlineData(AllowList, "https://eviltavro.example/", false)]
    [InlineData(AllowList, "https://tavro.example.evil.example/", false)]
    [InlineData(AllowList, "https://tavro.example@evil.example/", false)]
    [InlineData(AllowList, Home + "to?https://evil.example/", false)]
    [InlineData(AllowList, Home + "to?http://tavro.example/", false)]
    [InlineData(BlockList, Home, true)]
    [InlineData(BlockList, "https://www.evil.example./", false)]
    [InlineData(BlockList, Home + "to?https://evil.example/", false)]
    [InlineData(BlockList, "http://tavro.example/", false)]
    [InlineData(BlockList, "file:///etc/passwd", false)]
    [InlineData(BlockList, "", false)]
    [InlineData(BlockList, Home + "loop", false)]
    [InlineData(BlockList, Home + "missing", false)]
    [InlineData(BlockList, Home + "picture", false)]
    [InlineData(BlockList, Home + "huge", false)]
    [InlineData(BlockList, Home + "deep", false)]
    public void OnlyReadablePagesWithinTheListsAreShown(string lists, string address, bool isShown)
    {
        Manager._configuration!.LoadFromJsonString(lists);
        Open(address);
        // Success and refusal both report something, so this wait ends in either case.
        Await(() => _heard.Count > 0);

        // A refused or unreadable page reports a timeout and then a close, even though no time
        // limit was reached.
        Assert.Equal(isShown ? ["PageLoad"] : ["Timeout", "Close"], _heard);
        Assert.Equal((isShown, !isShown, !isShown), (IsPanelOpen, _controls.IsEnabled, Input.IsMultiTouchEnabled));
        // Holds for redirects too: the target must be checked before it is requested, not after.
        Assert.DoesNotContain(_asked, static host => host.Contains("evil"));
    }

    [Fact]
    public void AServerThatNeverAnswersTimesOut()
    {
        HttpRequest.Exchange = static (_, _) => new TaskCompletionSource<HttpResponseMessage>().Task;
        Open(Home);
        // Frames of one second each: nothing may be heard after nine, and the timeout must have
        // come after twelve. The pending request must then have ended as well.
        Frames(9, 1);
        Assert.Empty(_heard);
        Frames(3, 1);
        Assert.Equal(["Timeout", "Close"], _heard);
        Assert.False(HttpRequest.IsAnyRunning);
    }

    [Theory]
    [InlineData("cross")]
    [InlineData("escape")]
    [InlineData("code")]
    [InlineData("second page")]
    [InlineData("failing callback")]
    public void SeveralFingersCountAgainAfterEveryClose(string way)
    {
        // The callback is null except in the failing case, where its exception must not keep the
        // controls or multi-touch switched off.
        Manager.OpenNativeWebView(
            Home,
            null,
            NativeWebViewOption.OnClose(way == "failing callback" ? static () => throw new FormatException() : null)
        );
        if (way == "second page")
        {
            // Shows another page while the first is open, so a single Escape must still restore
            // everything.
            NativeWebViewManager.NativeWebViewShowView(Home);
        }

        // A finger on the open page must not reach the game. It is lifted before closing so that
        // it cannot add to the count of two below.
        FingerDown(10, 10);
        Frame();
        Assert.Equal((0, false), (Input.TouchCount, _controls.IsEnabled));
        FingerUp(10, 10);
        switch (way)
        {
            case "cross":
                // The offset from (640, 360) grows with the screen's scale. At a scale of 1 the
                // tap lands on (1070, 670).
                Tap(new Vector2(640, 360) + new Vector2(430, 310) * Screen.Scale);
                break;
            case "code":
                NativeWebViewManager.CloseNativeWebView();
                break;
            default:
                KeyDown(Key.Escape);
                KeyUp(Key.Escape);
                break;
        }

        Frame();
        // Two fingers are needed, since one alone could not show that multi-touch is on again.
        FingerDown(10, 10, finger: 0);
        FingerDown(90, 10, finger: 1);
        Frame();
        Assert.Equal((false, true, 2), (IsPanelOpen, _controls.IsEnabled, Input.TouchCount));
        Open(Home);
    }

    [Fact]
    public void ClosingAPageMayOpenTheNext()
    {
        // The new page is opened from inside the close of the old one, so the rest of that close
        // must not switch the controls back on under it.
        Manager.OpenNativeWebView(Home, NativeWebViewOption.OnClose(() => Open(Home + "second")));
        NativeWebViewManager.CloseNativeWebView();
        Await(() => _heard.Count > 0);
        Assert.Equal(("Second", false), (Texts[0].Text, _controls.IsEnabled));
        NativeWebViewManager.CloseNativeWebView();
        // Both events belong to the second page, because the first had no callback that writes to
        // _heard.
        Assert.Equal(["PageLoad", "Close"], _heard);
        Assert.True(_controls.IsEnabled);
    }

    [Fact]
    public void ThePlainOpeningLeavesTheControlsOnAndItsCloseIsHeard()
    {
        // The page is missing, so it closes by itself, and multi-touch being on is the sign the
        // test waits for.
        NativeWebViewManager.OpenUrlInNativeWebView(Home + "missing");
        Assert.True(_controls.IsEnabled);
        Await(static () => Input.IsMultiTouchEnabled);
    }

    [Fact]
    public void OptionsAndMessagesFollowTheirRules()
    {
        Open(Home);
        // Registering the same callbacks again while a page is open is refused, whereas an opening
        // with just a script option is accepted and logged.
        Assert.Throws<ArgumentException>(() => Open(Home));
        Manager.OpenNativeWebView(Home, NativeWebViewOption.Javascript("go()"));
        Assert.Contains(Logged, static line => line.Contains("Method SetupPageLoadJavascript is not implemented"));
        // Messages must match exactly: other case, longer words, numbers and null are ignored,
        // which leaves "Timeout" and "Close".
        foreach (var message in new[] { "close", "Closed", "7", null, "Timeout", "0", "Close" })
        {
            Manager.HandleWebViewCallback(message);
        }

        Assert.Equal(["Timeout", "Close"], _heard);
    }

    [Fact]
    public void ADamagedListLeavesTheOneBefore()
    {
        var lists = Manager._configuration!;
        lists.LoadFromJsonString(AllowList);
        // A list entry that is no string throws, and a value that is no list is passed over.
        // Neither may change the allow list loaded before.
        Assert.Throws<InvalidCastException>(() => lists.LoadFromJsonString("""{"Whitelist": [1]}"""));
        lists.LoadFromJsonString("""{"Blacklist": "all"}""");
        Assert.Equal(("tavro.example,other.example", false), (lists.Whitelist, lists.HasBlacklist));
    }

    [Fact]
    public void OnlyThePrivacyPolicysExactAddressIsCounted()
    {
        using var events = new EventRecorder();
        NativeWebViewTelemetry.PrivacyPolicyUrl = Home + "privacy";
        // Differences in case or a final slash make another address, so three openings give one
        // event.
        foreach (var page in new[] { "privacy", "Privacy", "privacy/" })
        {
            Manager.OpenNativeWebView(Home + page);
        }

        Assert.Equal(["MainMenu_PrivacyPolicy"], events.Lines);
    }

    /// <summary>
    /// Expected blocks are joined by "|", with a heading's level or a list marker in front. In the
    /// list case the numbering goes on to 2 after the nested bullet, despite unclosed items. An
    /// escaped "&lt;" gets a zero-width space behind it so that the text cannot act as a tag, and
    /// links outside the allowed domain keep their words but lose the link.
    /// </summary>
    [Theory]
    [InlineData("<h2>Grüße</h2>a\n  <b>b</b><br>c", "h2 Grüße|a <b>b</b>\nc")]
    [InlineData("<ol><li><p>a</p><ul><li>b</ul><li>c</ol>d", "1. a|• b|2. c|d")]
    [InlineData("<script>a</script><style>b</style><img alt=c><input value=d><p hidden>e</p>f", "f")]
    [InlineData("&lt;size=99&gt;a", "<\u200Bsize=99>a")]
    [InlineData("<a href=/a>a</a> <a href=//evil.example>b</a> <a href=javascript:c()>c</a>", "<link=0>a</link> b c")]
    public void HeadingsParagraphsListsAndAllowedLinksAreRead(string html, string expected)
    {
        var reading = PageReader.ReadAsync(
            Encoding.UTF8.GetBytes(html),
            null,
            new Uri(Home),
            new DomainLists(["tavro.example"], []),
            CancellationToken.None
        );
        Await(() => reading.IsCompleted);
        Assert.Equal(expected, Describe(reading));

        // Reads Result, which would block on an unfinished task, so it is called after the wait.
        static string Describe(Task<Page> read) =>
            string.Join(
                '|',
                read.Result.Blocks.Select(static block =>
                    $"{(block.Heading > 0 ? $"h{block.Heading}" : block.Marker)} {block.Text}".TrimStart()
                )
            );
    }

    [Fact]
    public void ALongPageScrollsWithFewObjectsAndItsLinksLeadOn()
    {
        // Set before opening, because the handler reads the field when the request arrives. The
        // relative link leads to "/second".
        _html = string.Concat(Enumerable.Range(0, 20000).Select(static line => $"<p><a href=second>Line {line}</a>"));
        Open(Home);
        Await(() => _heard.Count > 0);
        var before = Texts[0].Text;

        // A drag that begins on a link follows no link.
        var start = StartOf(Texts[3]);
        FingerDown(start.X, start.Y);
        FingerMove(start.X, start.Y + 200);
        FingerUp(start.X, start.Y + 200);
        Assert.DoesNotContain(Texts, text => text.Text == before);
        TurnWheel(-100);
        // Twenty thousand lines are shown by at most twenty text objects, so the panel must reuse
        // them while scrolling.
        Assert.InRange(Texts.Count, 8, 20);
        Assert.All(Texts, static text => Assert.Matches(@"Line \d{3}<", text.Text));

        Tap(StartOf(Texts[3]));
        Await(() => _heard.Count > 1);
        // Two loads in all: the first page and the tapped link. A link followed by the drag would
        // have added another.
        Assert.Equal(["PageLoad", "PageLoad"], _heard);
        Assert.Equal("Second", Assert.Single(Texts).Text);

        // Ten units inside the left edge, so that the point lies on the words and not beside them.
        static Vector2 StartOf(CanvasText text) =>
            text.Transform.PointToWorld(new Vector3(text.RectTransform.Rect.X + 10, 0, 0)).XY();
    }

    private static StringContent Html(string html) => new(html, Encoding.UTF8, "text/html");

    private static void Tap(Vector2 pixel)
    {
        FingerDown(pixel.X, pixel.Y);
        FingerUp(pixel.X, pixel.Y);
    }

    /// <summary>
    /// Leaves the callbacks' order in _heard. Callers that expect a loaded page must run frames
    /// afterwards.
    /// </summary>
    private void Open(string address) =>
        Manager.OpenNativeWebView(
            address,
            NativeWebViewOption.OnPageLoad(() => _heard.Add("PageLoad")),
            NativeWebViewOption.OnTimeout(() => _heard.Add("Timeout")),
            NativeWebViewOption.OnClose(() => _heard.Add("Close"))
        );
}
