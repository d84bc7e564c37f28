/*
 * Sends requests to answers made up by the tests and checks what callers see frame by frame.
 * AnswerRequests sets the handler that stands for the server, Send starts a request, and its
 * outcome changes as frames pass. Ledger records the calls a sink receives, and Trickle lets a
 * test decide when a body goes on, ends or breaks. The last test covers which addresses Browser
 * passes on to be opened.
 */
using System.Net;

namespace Zipvale.Engine.Tests;

public class HttpRequestTests : WorldTest
{
    private const string Address = "https://example.com/file";

    /// <summary>
    /// The events of all requests that use the same sink pile up in one string. ReceiveData returns
    /// false at call number refuseAfter, so a value of 1 refuses the first data.
    /// </summary>
    private sealed class Ledger(int refuseAfter = int.MaxValue) : HttpSink
    {
        public string Events { get; private set; } = "";

        public override void ReceiveContentLengthHeader(ulong contentLength) => Events += $"length {contentLength},";

        public override bool ReceiveData(byte[] data, int dataLength)
        {
            Events += $"data {dataLength},";
            return --refuseAfter > 0;
        }

        public override void CompleteContent() => Events += "complete,";
    }

    /// <summary>A stream that delivers bytes only when the test releases them, and that can fail.</summary>
    private sealed class Trickle : MemoryStream
    {
        private TaskCompletionSource<int> _next = new();

        /// <summary>
        /// Reports a length without filling the buffer, since the tests count bytes and do not look
        /// at them.
        /// </summary>
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken) =>
            new(_next.Task);

        /// <summary>
        /// The new source is in place before the old one completes, because completing it may run
        /// the reader at once, and its next read must find a task that is still open. A read has to
        /// be waiting when this is called, or the length is lost. Zero ends the stream.
        /// </summary>
        public void Give(int length) => Interlocked.Exchange(ref _next, new()).SetResult(length);

        /// <summary>
        /// The failed source is not replaced, so later reads fail as well.
        /// </summary>
        public void Break() => _next.SetException(new IOException("cut off"));
    }

    private static HttpResponseMessage Answer(HttpContent content, HttpStatusCode status = HttpStatusCode.OK) =>
        new(status) { Content = content };

    [Fact]
    public void AnAnswerIsThereInTheNextFrame()
    {
        HttpRequestMessage? seen = null;
        AnswerRequests(message =>
        {
            seen = message;
            var answer = Answer(new StringContent("Grüße"));
            answer.Headers.TryAddWithoutValidation("ETag", "abc");
            return answer;
        });
        using var request = HttpRequest.Get(Address);
        request.SetHeader("Range", "bytes=10-");
        request.SetHeader("Cookie", "a=1;b=2");
        request.Send();
        // The handler has already answered, as the next assertion shows, but the request reports
        // nothing until a frame passes.
        Assert.Equal((HttpOutcome.InProgress, -1, false), (request.Outcome, request.StatusCode, request.IsDone));
        Assert.Equal("a=1;b=2", seen!.Headers.GetValues("Cookie").Single());

        Frame();
        Assert.Equal((HttpOutcome.Success, 200, true), (request.Outcome, request.StatusCode, request.IsDone));
        Assert.Equal("Grüße", request.Text);
        // Names of headers are found whatever their case.
        Assert.Equal("abc", request.GetResponseHeader("etag"));
        Assert.Equal(1, request.DownloadProgress);
    }

    [Fact]
    public void ABodyReachesItsSinkFrameByFrameAndIsCompleteBeforeTheEnd()
    {
        var stream = new Trickle();
        AnswerRequests(_ => Answer(new StreamContent(stream) { Headers = { ContentLength = 30 } }));
        var sink = new Ledger();
        var eventsAtEnd = "";
        using var request = HttpRequest.Get(Address, sink);
        // Copies the log at the moment of completion, which proves that the sink was completed
        // before the event.
        request.Completed += _ => eventsAtEnd = sink.Events;
        request.Send();
        Frame();
        stream.Give(10);
        Frame();
        Assert.Equal(10ul, request.BytesReceived);
        stream.Give(20);
        Frame();
        // All 30 announced bytes are there, but the end of the stream has not been read yet.
        Assert.False(request.IsDone);
        stream.Give(0);
        Frame();
        Assert.Equal("length 30,data 10,data 20,complete,", eventsAtEnd);
    }

    [Fact]
    public void EachKindOfFailureHasItsOwnResult()
    {
        // Sets a new answer, sends, and passes one frame, which is enough for short bodies. Those
        // on a Trickle are still open when it returns.
        HttpRequest Send(HttpContent content, HttpSink? sink = null, HttpStatusCode status = HttpStatusCode.OK)
        {
            AnswerRequests(_ => Answer(content, status));
            var request = HttpRequest.Get(Address, sink).Send();
            Frame();
            return request;
        }

        var sink = new Ledger();
        var missing = Send(new StringContent("not here"), sink, HttpStatusCode.NotFound);
        Assert.Equal((HttpOutcome.ProtocolError, 404, "not here"), (missing.Outcome, missing.StatusCode, missing.Text));
        // The body of an error goes to Text and not to the sink, which expects the file itself.
        Assert.Equal("", sink.Events);

        var endless = new Trickle();
        var verbose = Send(new StreamContent(endless), sink, HttpStatusCode.InternalServerError);
        // The error body has no end, so the request must stop reading by itself. The loop allows
        // 100 chunks of 64 KiB, about 6.5 million bytes, and keeps a failing test from running
        // forever.
        for (var chunk = 0; !verbose.IsDone && chunk < 100; chunk++)
        {
            endless.Give(64 * 1024);
            Frame();
        }

        Assert.Equal((HttpOutcome.ProtocolError, 500), (verbose.Outcome, verbose.StatusCode));

        var refused = Send(new StringContent("x"), new Ledger(refuseAfter: 1));
        Assert.Equal(HttpOutcome.DataProcessingError, refused.Outcome);

        var stream = new Trickle();
        var cut = Send(new StreamContent(stream), sink);
        stream.Break();
        Frame();
        Assert.Equal((HttpOutcome.ConnectionError, "cut off"), (cut.Outcome, cut.Error));
        Assert.DoesNotContain("complete", sink.Events);

        var slow = Send(new StreamContent(new Trickle()));
        // The timeout also holds when it is set after sending. Six seconds without any data exceed
        // it.
        slow.Timeout = 5;
        Frame(6);
        Assert.Equal((HttpOutcome.ConnectionError, true), (slow.Outcome, slow.IsDone));

        // This fails without a frame, and the message leaves out the query, which may hold private
        // values.
        var local = HttpRequest.Get("file:///etc/passwd?uuid=1234").Send();
        Assert.Equal(
            (HttpOutcome.ConnectionError, "file:///etc/passwd is not a web address."),
            (local.Outcome, local.Error)
        );
    }

    [Fact]
    public void AnAnswerThatCameInTimeCountsEvenIfTheFrameIsLate()
    {
        AnswerRequests(_ => Answer(new StringContent("there")));
        using var request = HttpRequest.Get(Address);
        request.Timeout = 5;
        request.Send();
        // The frame takes far longer than the timeout, but the answer was there before, so it has
        // to win.
        Frame(60);
        Assert.Equal((HttpOutcome.Success, "there"), (request.Outcome, request.Text));
    }

    /// <summary>
    /// The cookie goes along to the same host and is dropped for another host or port. A step down
    /// to http is not followed, and a page that redirects to itself ends in an error. "unasked"
    /// means that no request reached the second address, and null that one came without a cookie.
    /// </summary>
    [Theory]
    [InlineData("/other", "a=1", HttpOutcome.Success)]
    [InlineData("https://example.org/other", null, HttpOutcome.Success)]
    [InlineData("https://example.com:444/other", null, HttpOutcome.Success)]
    [InlineData("http://example.com/other", "unasked", HttpOutcome.ProtocolError)]
    [InlineData("/file", "unasked", HttpOutcome.ConnectionError)]
    public void CookiesStayWithTheirHostAndRedirectsEnd(string location, string? cookie, HttpOutcome outcome)
    {
        var seen = "unasked";
        AnswerRequests(message =>
        {
            if (message.RequestUri!.AbsolutePath == "/file")
            {
                return new(HttpStatusCode.Found)
                {
                    Headers =
                    {
                        Location = new Uri(location, location[0] == '/' ? UriKind.Relative : UriKind.Absolute),
                    },
                };
            }

            seen = message.Headers.TryGetValues("Cookie", out var values) ? values.Single() : null;
            return Answer(new StringContent("there"));
        });
        using var request = HttpRequest.Get(Address);
        request.SetHeader("Cookie", "a=1");
        request.Send();
        Frame();
        Assert.Equal((outcome, cookie), (request.Outcome, seen));
    }

    /// <summary>
    /// Exactly 100 bytes pass. With 101 the announced length can give the excess away, and without
    /// one the bytes have to be counted as they come.
    /// </summary>
    [Theory]
    [InlineData(100, true, HttpOutcome.Success)]
    [InlineData(101, true, HttpOutcome.DataProcessingError)]
    [InlineData(101, false, HttpOutcome.DataProcessingError)]
    public void ABodyOverTheLimitIsRefused(int length, bool isAnnounced, HttpOutcome outcome)
    {
        AnswerRequests(_ =>
            Answer(new ByteArrayContent(new byte[length]) { Headers = { ContentLength = isAnnounced ? length : null } })
        );
        using var request = HttpRequest.Get(Address);
        request.BodyLimit = 100;
        request.Send();
        Frame();
        Assert.Equal(outcome, request.Outcome);
    }

    /// <summary>
    /// An address needs a scheme for the web or for mail. Files, scripts and bare names are turned
    /// down with false, and nothing is opened.
    /// </summary>
    [Theory]
    [InlineData("https://example.com/a?b=c", true)]
    [InlineData("mailto:someone@example.com", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/usr/bin/true", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("example.com", false)]
    public void OnlyWebAndMailAddressesAreOpened(string address, bool isOpened)
    {
        Assert.Equal(isOpened, Browser.Open(address));
        Assert.Equal(isOpened ? [address] : [], Opened);
    }
}
