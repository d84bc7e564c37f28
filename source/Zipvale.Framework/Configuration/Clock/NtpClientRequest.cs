using System.Net;
using System.Net.Sockets;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One request for the time, sent again until there is an answer or the attempts are used up.</summary>
public sealed class NtpClientRequest
{
    /// <summary>
    /// Timestamps start again at 0 after this many milliseconds, in 2036. A timestamp in the lower half of the range is
    /// taken to be from after that.
    /// </summary>
    private const ulong Era = (1UL << 32) * 1000;

    private static readonly DateTime s_epoch = new(1900, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private readonly string _hostName;
    private readonly int _port;
    private readonly Timer _timer = new(1);

    private IPAddress[]? _addresses;
    private NtpAttempt? _attempt;
    private int _attemptCount;
    private int _seenSteps;
    private bool _isFailureSeen;

    public NtpClientRequest(string hostName, int port)
    {
        (_hostName, _port) = (hostName, port);
        _timer.OnDone = OnTimeoutElapsed;
    }

    public int AttemptCountMax { get; set; } = 1;

    /// <summary>Maximum seconds for each step of an attempt, in game time.</summary>
    public float TimeoutDuration { get; set; } = 1;

    /// <summary>In UTC.</summary>
    public DateTime Result { get; private set; }

    /// <summary>Called once, on the main thread, when the server has answered.</summary>
    public Action<NtpClientRequest>? ResponseReceived { get; set; }

    /// <summary>Called once, on the main thread, when the last attempt has failed.</summary>
    public Action<NtpClientRequest>? TimeoutElapsed { get; set; }

    /// <summary>The warning that was given last. It is not repeated while the same thing goes wrong.</summary>
    internal string? LastWarning { get; set; }

    public void Send()
    {
        if (_attempt is not null)
        {
            return;
        }

        _attempt = new NtpAttempt(_hostName, _port, _addresses, _attemptCount);
        (_seenSteps, _isFailureSeen) = (0, false);
        _timer.Start(TimeoutDuration);
        UpdateRunner.UpdateCallback += Update;
    }

    public void Stop()
    {
        UpdateRunner.UpdateCallback -= Update;
        _attempt?.Dispose();
        _attempt = null;
        _timer.Stop();
    }

    private void Update()
    {
        var attempt = _attempt!;
        if (attempt.CompletedSteps != _seenSteps)
        {
            _seenSteps = attempt.CompletedSteps;
            _addresses = attempt.Addresses;
            _timer.Start();
        }

        if (attempt.Answer.IsCompletedSuccessfully)
        {
            TakeAnswer(attempt.Answer.Result);
            return;
        }

        if (attempt.Answer.IsFaulted && !_isFailureSeen)
        {
            _isFailureSeen = true;
            LogFailure(attempt.Step, attempt.Answer.Exception.InnerException!);
        }

        _timer.Update();
    }

    private void TakeAnswer(ulong timestamp)
    {
        if (timestamp == 0)
        {
            OnTimeoutElapsed();
            return;
        }

        Stop();
        Result = s_epoch.AddMilliseconds(timestamp < Era / 2 ? timestamp + Era : timestamp);
        var callback = ResponseReceived;
        ResponseReceived = null;
        callback?.Invoke(this);
    }

    private void OnTimeoutElapsed()
    {
        Stop();
        if (++_attemptCount < AttemptCountMax)
        {
            Send();
            return;
        }

        var callback = TimeoutElapsed;
        TimeoutElapsed = null;
        callback?.Invoke(this);
    }

    private void LogFailure(string step, Exception exception)
    {
        if (exception is not SocketException)
        {
            Log.Exception(exception);
            return;
        }

        var warning = Application.IsDevelopmentBuild
            ? $"NtpClientRequest.{step}: Caught SocketException. Cannot connect to server."
            : "The time server does not answer: the game goes by this computer's clock.";
        if (warning != LastWarning)
        {
            LastWarning = warning;
            Log.Warning(warning);
        }
    }
}
