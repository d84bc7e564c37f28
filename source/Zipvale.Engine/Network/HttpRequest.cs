using System.Buffers;
using System.Net.Http.Headers;
using System.Text;

namespace Zipvale.Engine;

/// <summary>
/// Asks a server for something. Everything that a caller sees changes between frames only, on the frame's thread;
/// routines can wait for the end. There is no time-out unless one is set.
/// </summary>
public sealed class HttpRequest : AsyncOperation, IDisposable
{
    private const int ChunkLength = 64 * 1024;

    /// <summary>So that a fast server does not hold up a frame.</summary>
    private const int MostChunksPerFrame = 16;

    /// <summary>In bytes, roughly: what a server says to explain an error need not be read to its end.</summary>
    private const ulong LongestExplanation = 1024 * 1024;

    private static readonly List<HttpRequest> s_running = [];

    private readonly HttpRequestMessage _message;
    private readonly CancellationTokenSource _cancellation = new();
    private readonly HttpSink _sink;
    private HttpSink _target;
    private Task<Answer>? _answer;
    private Answer? _response;
    private Task<int>? _reading;
    private byte[] _chunk = [];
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

    public HttpOutcome Outcome { get; private set; }

    /// <summary>The server's status, or -1 before there is one.</summary>
    public int StatusCode { get; private set; } = -1;

    /// <summary>What went wrong, or empty.</summary>
    public string Error { get; private set; } = "";

    public ulong BytesReceived { get; private set; }

    public float DownloadProgress => _target.GetProgress();

    public byte[]? Data => _target.GetData();

    /// <summary>The body as text, without a byte-order mark.</summary>
    public string Text => Encoding.UTF8.GetString(Data ?? []).TrimStart('\uFEFF');

    /// <summary>Gets the answer to a request; tests put their own here.</summary>
    internal static Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>> Exchange { get; set; } =
        AskServer;

    /// <summary>
    /// Loads the code for requests on a worker thread; otherwise the frame with the first one waits some milliseconds.
    /// </summary>
    public static void Prepare() =>
        Task.Run(static () =>
        {
            using var rehearsal = new HttpRequestMessage(HttpMethod.Get, new Uri("http://localhost/"));
            return ReceiveAsync(AskServer(rehearsal, new CancellationToken(canceled: true)));
        });

    /// <summary>Asks for what is at an address; the body of a successful answer goes to the sink.</summary>
    public static HttpRequest Get(string address, HttpSink? sink = null) => new(HttpMethod.Get, address, sink);

    /// <summary>Asks for the headers only.</summary>
    public static HttpRequest Head(string address) => new(HttpMethod.Head, address, null);

    public static HttpRequest Put(string address, byte[] body, string contentType)
    {
        var request = new HttpRequest(HttpMethod.Put, address, null);
        request._message.Content = new ByteArrayContent(body);
        request._message.Content.Headers.ContentType = MediaTypeHeaderValue.Parse(contentType);
        return request;
    }

    public void SetHeader(string name, string value)
    {
        _message.Headers.Remove(name);
        _message.Headers.TryAddWithoutValidation(name, value);
    }

    /// <summary>A header of the answer, found whatever its case, or null.</summary>
    public string? GetResponseHeader(string name) => _response?.Headers.GetValueOrDefault(name);

    public HttpRequest Send()
    {
        if (!Uri.TryCreate(Address, UriKind.Absolute, out var address) || address.Scheme is not ("http" or "https"))
        {
            // What follows the question mark may name the player, and errors get logged.
            End(HttpOutcome.ConnectionError, $"{Address.Split('?')[0]} is not a web address.");
            return this;
        }

        _message.RequestUri = address;
        _startTime = Time.RealSinceStart;
        _answer = ReceiveAsync(Exchange(_message, _cancellation.Token));
        s_running.Add(this);
        return this;
    }

    /// <summary>Ends the transfer at once; what has come stays readable.</summary>
    public void Abort() => End(HttpOutcome.ConnectionError, "The request was aborted.");

    public void Dispose()
    {
        Abort();
        _sink.Dispose();
    }

    /// <summary>Gets the answer over the network.</summary>
    internal static Task<HttpResponseMessage> AskServer(HttpRequestMessage message, CancellationToken cancellation) =>
        Server.Ask(message, cancellation);

    /// <summary>Takes in what has come since the frame before.</summary>
    internal static void StepAll()
    {
        // Backwards, since those that end leave the list.
        for (var i = s_running.Count - 1; i >= 0; i--)
        {
            s_running[i].Step();
        }
    }

    /// <summary>Forgets all transfers without telling anybody: the world that asked is gone.</summary>
    internal static void Clear()
    {
        foreach (var request in s_running)
        {
            request._cancellation.Cancel();
        }

        s_running.Clear();
    }

    private void Step()
    {
        try
        {
            if (Timeout > 0 && Time.RealSinceStart - _startTime > Timeout)
            {
                End(HttpOutcome.ConnectionError, "The request timed out.");
            }
            else if (_response is null && _answer!.IsCompleted)
            {
                BeginResponse(_answer.GetAwaiter().GetResult());
            }

            for (var chunks = 0; !IsDone && _reading is { IsCompleted: true } && chunks < MostChunksPerFrame; chunks++)
            {
                TakeChunk(_reading.GetAwaiter().GetResult());
            }
        }
        catch (Exception exception)
            when (exception is HttpRequestException or IOException or OperationCanceledException)
        {
            End(HttpOutcome.ConnectionError, exception.Message);
        }
        catch (Exception exception)
        {
            // Whatever a sink throws ends its own request, not the frame.
            Log.Exception(exception);
            End(HttpOutcome.DataProcessingError, exception.Message);
        }
    }

    /// <summary>Reads the headers where the answer arrives: no frame waits for that.</summary>
    private static async Task<Answer> ReceiveAsync(Task<HttpResponseMessage> exchange)
    {
        var message = await exchange.ConfigureAwait(false);
        var headers = message
            .Headers.Concat(message.Content.Headers)
            .ToDictionary(
                static header => header.Key,
                static header => string.Join(", ", header.Value),
                StringComparer.OrdinalIgnoreCase
            );
        return new Answer(message, headers, await message.Content.ReadAsStreamAsync().ConfigureAwait(false));
    }

    private void BeginResponse(Answer response)
    {
        _response = response;
        StatusCode = (int)response.Message.StatusCode;

        // An error's explanation must not pass for the content that was asked for.
        if (!response.Message.IsSuccessStatusCode)
        {
            _target = new HttpSink();
        }

        if (response.Message.Content.Headers.ContentLength is { } length)
        {
            _target.ReceiveContentLengthHeader((ulong)length);
        }

        _chunk = ArrayPool<byte>.Shared.Rent(ChunkLength);
        Read();
    }

    private void Read() => _reading = _response!.Body.ReadAsync(_chunk, 0, ChunkLength, _cancellation.Token);

    private void TakeChunk(int length)
    {
        if (length == 0 || _target != _sink && BytesReceived > LongestExplanation)
        {
            Finish();
            return;
        }

        BytesReceived += (ulong)length;
        if (_target.ReceiveData(_chunk, length))
        {
            Read();
        }
        else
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
        // A read that is still under way may write into the chunk: then it is left to the collector.
        if (_reading is { IsCompleted: true })
        {
            ArrayPool<byte>.Shared.Return(_chunk);
        }

        _response?.Message.Dispose();
        _message.Dispose();
        Complete();
    }

    private sealed record Answer(HttpResponseMessage Message, Dictionary<string, string> Headers, Stream Body);

    /// <summary>The one connection pool of the program, made when the first request needs it.</summary>
    private static class Server
    {
        private static readonly HttpClient s_client = new(
            new SocketsHttpHandler { UseCookies = false, PooledConnectionLifetime = TimeSpan.FromMinutes(5) }
        )
        {
            Timeout = System.Threading.Timeout.InfiniteTimeSpan,
        };

        /// <summary>On another thread, since the first request loads much code.</summary>
        public static Task<HttpResponseMessage> Ask(HttpRequestMessage message, CancellationToken cancellation) =>
            Task.Run(
                () => s_client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, cancellation),
                cancellation
            );
    }
}
