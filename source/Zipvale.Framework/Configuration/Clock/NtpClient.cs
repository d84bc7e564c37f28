using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Client for a time server. One request runs at a time; concurrent callers get the same answer.
/// </summary>
public sealed class NtpClient(string hostName, int port = NtpClient.DefaultPort)
{
    public const int DefaultPort = 123;

    private const int AttemptCountMax = 5;

    private Action<DateTime>? _responseHandlers;
    private Action? _timeoutHandlers;
    private NtpClientRequest? _request;
    private string? _lastWarning;

    /// <param name="onResponse">Gets the time in UTC.</param>
    /// <param name="onTimeout">Called when there is no answer.</param>
    /// <param name="timeout">Seconds, see <see cref="NtpClientRequest.TimeoutDuration"/>.</param>
    public void RequestInternetTime(Action<DateTime>? onResponse, Action? onTimeout, float timeout)
    {
        _responseHandlers = _responseHandlers - onResponse + onResponse;
        _timeoutHandlers = _timeoutHandlers - onTimeout + onTimeout;
        if (_request is not null)
        {
            return;
        }

        _request = new NtpClientRequest(hostName, port)
        {
            AttemptCountMax = AttemptCountMax,
            TimeoutDuration = timeout,
            LastWarning = _lastWarning,
            ResponseReceived = OnRequestResponseReceived,
            TimeoutElapsed = OnRequestTimeoutElapsed,
        };
        _request.Send();
    }

    /// <summary>Drops the request and its callbacks.</summary>
    public void ClearRequest()
    {
        _request?.Stop();
        _request = null;
        _responseHandlers = null;
        _timeoutHandlers = null;
    }

    private void OnRequestResponseReceived(NtpClientRequest request)
    {
        ArgumentNullException.ThrowIfNull(request);
        _lastWarning = null;
        // The handlers may send the next request at once.
        var handlers = _responseHandlers;
        ClearRequest();
        Listeners.Notify(handlers, request.Result);
    }

    private void OnRequestTimeoutElapsed(NtpClientRequest request)
    {
        _lastWarning = request.LastWarning;
        var handlers = _timeoutHandlers;
        ClearRequest();
        Listeners.Notify(handlers);
    }
}
