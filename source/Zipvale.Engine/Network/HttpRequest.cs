using System.Collections.ObjectModel;
using System.Diagnostics;
using System.Net.Http.Headers;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Zipvale.Engine;

/// <summary>
/// An HTTP request. Its response is processed at the start of each frame, on the main thread; routines can wait for the
/// end. There is no time-out unless one is set.
/// </summary>
public sealed class HttpRequest : AsyncOperation, IDisposable
{
    /// <summary>
    /// A request takes at least this many waiting chunks in a frame, however long that takes, so that a short response
    /// ends in the frame after its arrival.
    /// </summary>
    private const int FewestChunksPerFrame = 8;

    /// <summary>About how many bytes of an error response are read; the rest of its body is not needed.</summary>
    private const ulong LongestExplanation = 1024 * 1024;

    /// <summary>
    /// The time that all requests together may take in a frame, so that a fast server does not hold it up.
    /// </summary>
    private static readonly TimeSpan s_timePerFrame = TimeSpan.FromMilliseconds(1.5);

    private static readonly List<HttpRequest> s_running = [];
    private static readonly byte[] s_chunk = new byte[HttpBody.ChunkLength];

    private readonly HttpRequestMessage _message;
    private readonly CancellationTokenSource _cancellation = new();
    private readonly HttpSink _sink;
    private HttpSink _target;
    private Task<Answer>? _answer;
    private Answer? _response;
    private double _startTime;

    private HttpRequest(HttpMethod method, string address, HttpSink? sink)
    {
        Address = address;
        _message = new HttpRequestMessage { Method = method };
        _sink = sink ?? new HttpSink();
        _target = _sink;
    }

    public string Address { get; }

    /// <summary>Real seconds after which the request fails; 0 = never.</summary>
    public float Timeout { get; set; }

    /// <summary>
    /// If false, a redirect ends the request as a protocol error. Its status and its "Location" header can then be
    /// read.
    /// </summary>
    public bool FollowsRedirects { get; set; } = true;

    /// <summary>A body of more bytes ends the request as a data-processing error; 0 = no limit.</summary>
    public ulong BodyLimit { get; set; }

    public HttpOutcome Outcome { get; private set; }

    /// <summary>The server's status, or -1 before there is one.</summary>
    public int StatusCode { get; private set; } = -1;

    /// <summary>What went wrong, or empty.</summary>
    public string Error { get; private set; } = "";

    public ulong BytesReceived { get; private set; }

    /// <summary>Case-insensitive; empty before there is a response.</summary>
    public IReadOnlyDictionary<string, string> ResponseHeaders =>
        _response?.Headers ?? ReadOnlyDictionary<string, string>.Empty;

    public float DownloadProgress => _target.GetProgress();

    public byte[]? Data => _target.GetData();

    /// <summary>The body as text, without a byte-order mark.</summary>
    public string Text => Encoding.UTF8.GetString(Data ?? []).TrimStart('\uFEFF');

    internal static bool IsAnyRunning => s_running.Count > 0;

    /// <summary>Sends a request and returns its response; tests replace it.</summary>
    internal static Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>> Exchange { get; set; } =
        AskServer;

    /// <summary>
    /// Loads the code for requests on a worker thread; otherwise the frame with the first one waits some milliseconds.
    /// </summary>
    public static void Prepare() =>
        Task.Run(static () =>
        {
            using var rehearsal = new HttpRequestMessage(HttpMethod.Get, new Uri("http://localhost/"));
            return ReceiveAsync(AskServer, rehearsal, followsRedirects: false, new CancellationToken(canceled: true));
        });

    /// <summary>
    /// Checks the certificate of one server, by its host and port, against this root in place of the system's. All
    /// other checks stay, and all other servers are checked as before.
    /// </summary>
    public static void Trust(Uri server, X509Certificate2 root) => HttpConnections.Trust(server, root);

    /// <summary>A GET request; the body of a successful response goes to the sink.</summary>
    public static HttpRequest Get(string address, HttpSink? sink = null) => new(HttpMethod.Get, address, sink);

    /// <summary>A HEAD request.</summary>
    public static HttpRequest Head(string address) => new(HttpMethod.Head, address, null);

    public static HttpRequest Put(string address, byte[] body, string contentType) =>
        WithBody(HttpMethod.Put, address, body, contentType);

    public static HttpRequest Post(string address, byte[] body, string contentType) =>
        WithBody(HttpMethod.Post, address, body, contentType);

    public void SetHeader(string name, string value)
    {
        _message.Headers.Remove(name);
        _message.Headers.TryAddWithoutValidation(name, value);
    }

    /// <summary>A header of the response, case-insensitive, or null.</summary>
    public string? GetResponseHeader(string name) => ResponseHeaders.GetValueOrDefault(name);

    public HttpRequest Send()
    {
        if (!Uri.TryCreate(Address, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            // The query may identify the player, and errors are logged.
            End(HttpOutcome.ConnectionError, $"{Address.Split('?')[0]} is not a web address.");
            return this;
        }

        _message.RequestUri = address;
        _startTime = Time.RealSinceStart;
        _answer = ReceiveAsync(Exchange, _message, FollowsRedirects, _cancellation.Token);
        s_running.Add(this);
        return this;
    }

    /// <summary>Aborts the transfer at once; the received data stays readable.</summary>
    public void Abort() => End(HttpOutcome.ConnectionError, "The request was aborted.");

    public void Dispose()
    {
        Abort();
        _sink.Dispose();
    }

    /// <summary>Sends the request over the network.</summary>
    internal static Task<HttpResponseMessage> AskServer(HttpRequestMessage message, CancellationToken cancellation) =>
        HttpConnections.Ask(message, cancellation);

    /// <summary>Processes what was received since the frame before.</summary>
    internal static void StepAll()
    {
        var start = Stopwatch.GetTimestamp();
        // The loop runs backwards, because requests that end leave the list, and their listeners may end others.
        for (var i = s_running.Count - 1; i >= 0; i = Math.Min(i, s_running.Count) - 1)
        {
            s_running[i].Step(start);
        }
    }

    /// <summary>Drops all transfers without notifying their callers, which no longer exist.</summary>
    internal static void Clear()
    {
        foreach (var request in s_running)
        {
            request._cancellation.Cancel();
        }

        s_running.Clear();
    }

    private static HttpRequest WithBody(HttpMethod method, string address, byte[] body, string contentType)
    {
        var request = new HttpRequest(method, address, null);
        request._message.Content = new ByteArrayContent(body);
        request._message.Content.Headers.ContentType = MediaTypeHeaderValue.Parse(contentType);
        return request;
    }

    private void Step(long frameStart)
    {
        try
        {
            if (_response is null && _answer!.IsCompleted)
            {
                BeginResponse(_answer.GetAwaiter().GetResult());
            }

            for (var chunks = 0; !IsDone && _response is not null && !_target.IsBusy; chunks++)
            {
                var isOutOfTime =
                    chunks >= FewestChunksPerFrame && Stopwatch.GetElapsedTime(frameStart) > s_timePerFrame;
                if (isOutOfTime || !_response.Body.TryTake(s_chunk, out var length))
                {
                    break;
                }

                TakeChunk(length);
            }

            // This comes last: if the frame is late, the response may still have come in time.
            if (!IsDone && Timeout > 0 && Time.RealSinceStart - _startTime > Timeout)
            {
                End(HttpOutcome.ConnectionError, "The request timed out.");
            }
        }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or OperationCanceledException)
        {
            End(HttpOutcome.ConnectionError, exception.Message);
        }
        catch (Exception exception)
        {
            // An exception in a sink ends its own request, not the frame.
            Log.Exception(exception);
            End(HttpOutcome.DataProcessingError, exception.Message);
        }
    }

    /// <summary>
    /// Sends the request, follows redirects and reads the headers of the response, all without blocking a frame.
    /// </summary>
    private static async Task<Answer> ReceiveAsync(
        Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>> exchange,
        HttpRequestMessage request,
        bool followsRedirects,
        CancellationToken cancellation
    )
    {
        var message = await exchange(request, cancellation).ConfigureAwait(false);
        for (var redirects = 0; followsRedirects && HttpRedirects.Follow(request, message) is { } next; redirects++)
        {
            message.Dispose();
            request = redirects < HttpRedirects.Limit ? next : throw new HttpRequestException("Too many redirects.");
            message = await exchange(request, cancellation).ConfigureAwait(false);
        }

        // Cancelling frees the connection, even if no frame has processed the response yet.
        cancellation.Register(message.Dispose);
        var headers = message
            .Headers.Concat(message.Content.Headers)
            .ToDictionary(
                static header => header.Key,
                static header => string.Join(", ", header.Value),
                StringComparer.OrdinalIgnoreCase
            );
        var stream = await message.Content.ReadAsStreamAsync(cancellation).ConfigureAwait(false);
        return new Answer(message, headers.AsReadOnly(), new HttpBody(stream, cancellation));
    }

    private void BeginResponse(Answer response)
    {
        _response = response;
        StatusCode = (int)response.Message.StatusCode;

        // An error page must not be mistaken for the requested content.
        if (!response.Message.IsSuccessStatusCode)
        {
            _target = new HttpSink();
        }

        _target.ReceiveResponse(this);
        if (response.Message.Content.Headers.ContentLength is { } length && !RefuseIfTooLong((ulong)length))
        {
            _target.ReceiveContentLengthHeader((ulong)length);
        }
    }

    private bool RefuseIfTooLong(ulong length)
    {
        var isTooLong = BodyLimit > 0 && length > BodyLimit && _target == _sink;
        if (isTooLong)
        {
            End(HttpOutcome.DataProcessingError, $"The answer is longer than {BodyLimit} bytes.");
        }

        return isTooLong;
    }

    private void TakeChunk(int length)
    {
        if (length == 0 || _target != _sink && BytesReceived > LongestExplanation)
        {
            Finish();
            return;
        }

        BytesReceived += (ulong)length;
        if (!RefuseIfTooLong(BytesReceived) && !_target.ReceiveData(s_chunk, length))
        {
            End(HttpOutcome.DataProcessingError, "The transfer was stopped by its receiver.");
        }
    }

    private void Finish()
    {
        _target.CompleteContent();
        if (_response!.Message.IsSuccessStatusCode)
        {
            End(HttpOutcome.Success, "");
        }
        else
        {
            End(HttpOutcome.ProtocolError, $"HTTP {StatusCode} {_response.Message.ReasonPhrase}".TrimEnd());
        }
    }

    private void End(HttpOutcome outcome, string error)
    {
        if (IsDone)
        {
            return;
        }

        Outcome = outcome;
        Error = error;
        s_running.Remove(this);
        _cancellation.Cancel();
        _response?.Body.Dispose();
        _message.Dispose();
        Complete();
    }

    private sealed record Answer(
        HttpResponseMessage Message,
        IReadOnlyDictionary<string, string> Headers,
        HttpBody Body
    );
}
