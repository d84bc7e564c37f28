/*
 * Runs one page load as a state machine that its owner polls. The constructor sends the first
 * request through Ask. Step hands a finished answer to TakeAnswer, which asks again for a
 * redirect, records an error, or starts PageReader on a worker thread. A later Step collects the
 * result of that task, so the worker itself never sets Page or Error.
 */
using System.Net.Http.Headers;
using System.Text;

namespace Zipvale.Engine;

/// <summary>
/// Fetches and reads one page. Its address and those of all redirects are checked against the lists before they are
/// requested.
/// </summary>
internal sealed class PageLoad : IDisposable
{
    /// <summary>Seconds for all redirects and the parsing together.</summary>
    public const float TimeLimit = 10;

    /// <summary>In bytes.</summary>
    public const int LongestPage = 1024 * 1024;

    private readonly DomainLists _lists;
    private readonly double _deadline = Time.RealSinceStart + TimeLimit;
    private readonly CancellationTokenSource _cancellation = new();
    private HttpRequest? _request;
    private Task<Page>? _reading;
    private int _redirectCount;

    public PageLoad(string address, DomainLists lists)
    {
        _lists = lists;
        Ask(Uri.TryCreate(address, UriKind.Absolute, out var parsed) ? parsed : null);
    }

    /// <summary>The last address that was allowed.</summary>
    public Uri? Address { get; private set; }

    public Page? Page { get; private set; }

    /// <summary>The error, or null.</summary>
    public string? Error { get; private set; }

    /// <summary>Call it in every frame until there is a page or an error.</summary>
    public void Step()
    {
        // A finished answer is looked at before the deadline, so one that arrives late is still
        // taken.
        if (_request is { IsDone: true } answer)
        {
            // Cleared first, since TakeAnswer may store the request for a redirect here.
            _request = null;
            TakeAnswer(answer);
            answer.Dispose();
        }
        else if (_reading is { IsCompletedSuccessfully: true })
        {
            Page = _reading.Result;
        }
        else if (_reading is { IsCompleted: true })
        {
            // A cancelled task has no exception, hence the fallback text.
            Error = _reading.Exception?.InnerException?.Message ?? "It cannot be read.";
        }
        else if (Time.RealSinceStart > _deadline)
        {
            // Keeps the earlier error if Step is called again after a failure.
            Error ??= "It took too long.";
        }
    }

    public void Dispose()
    {
        _request?.Dispose();
        _cancellation.Cancel();
    }

    private void Ask(Uri? address)
    {
        if (address is null || !_lists.Allows(address))
        {
            Error = $"The address is not allowed: {address?.Scheme}://{address?.Host}";
            return;
        }

        Address = address;
        // With automatic redirects off, each target comes back to TakeAnswer and passes the check
        // above; otherwise it would be fetched unchecked.
        _request = HttpRequest.Get(address.AbsoluteUri);
        (_request.FollowsRedirects, _request.BodyLimit) = (false, LongestPage);
        _request.SetHeader("Accept", "text/html");
        _request.Send();
    }

    private void TakeAnswer(HttpRequest answer)
    {
        // A redirect without a location is not followed; it is judged by its outcome and content
        // type like any other answer.
        if (HttpRedirects.IsRedirect(answer.StatusCode) && answer.GetResponseHeader("Location") is { } location)
        {
            if (++_redirectCount > HttpRedirects.Limit)
            {
                Error = "Too many redirects.";
                return;
            }

            // A relative location is resolved against the address that sent it: "/b" received from
            // "/a" leads to "/b" on the same host.
            Ask(Uri.TryCreate(Address, location, out var next) ? next : null);
        }
        else if (answer.Outcome != HttpOutcome.Success)
        {
            Error = answer.Error;
        }
        else if (
            MediaTypeHeaderValue.TryParse(answer.GetResponseHeader("Content-Type"), out var type)
            && type.MediaType?.ToLowerInvariant() is "text/html" or "application/xhtml+xml"
        )
        {
            var (html, address, cancellation) = (answer.Data!, Address!, _cancellation.Token);
            _reading = Task.Run(() =>
                PageReader.ReadAsync(html, EncodingOf(type.CharSet), address, _lists, cancellation)
            );

            // Scripted frames take far less real time than they stand for: the time-out would pass before the worker
            // had begun.
            if (Time.IsScripted)
            {
                // WaitAny, unlike Wait, does not throw if the task fails; the next Step reports
                // the failure.
                Task.WaitAny([_reading], TimeSpan.FromSeconds(TimeLimit));
            }
        }
        else
        {
            Error = "It is no HTML.";
        }
    }

    private static Encoding? EncodingOf(string? charset)
    {
        try
        {
            // The provider returns null for names outside its code pages, such as utf-8, which the
            // second call then resolves.
            return charset?.Trim('"') is { } name
                ? CodePagesEncodingProvider.Instance.GetEncoding(name) ?? Encoding.GetEncoding(name)
                : null;
        }
        catch (Exception exception) when (exception is ArgumentException or NotSupportedException)
        {
            // An unknown name counts as none, so the reader detects the encoding.
            return null;
        }
    }
}
