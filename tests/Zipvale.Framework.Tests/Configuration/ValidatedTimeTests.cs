/*
 * Checks the clock that follows a time server, and the NTP client beneath it, against a UDP socket
 * on the loopback address. A test starts a request through ValidatedTime or NtpClient, then calls
 * Answer, which takes the packets from the socket and sends back a chosen time, and Await or Frame
 * lets the program process it. Game time, the device's clock and the network state are set by
 * hand. ValidatedTime is static, so the constructor directs it to the socket before a test
 * initializes it.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Configuration;

public sealed class ValidatedTimeTests : WorldTest, IDisposable
{
    private static readonly DateTime s_deviceTime = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    /// <summary>
    /// Two and a half days ahead of the device, so a result shows which of the two clocks it came
    /// from.
    /// </summary>
    private static readonly DateTime s_serverTime = new(2030, 1, 3, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Port 0 lets the system pick a free port. The socket is bound before the constructor body
    /// runs, which already needs Port.
    /// </summary>
    private readonly UdpClient _server = new(new IPEndPoint(IPAddress.Loopback, 0));
    private readonly List<byte[]> _questions = [];

    public ValidatedTimeTests()
    {
        SetClock(s_deviceTime);
        UpdateRunner.CreateInstance();
        ValidatedTime.UseServer("127.0.0.1", Port);
    }

    private int Port => ((IPEndPoint)_server.Client.LocalEndPoint!).Port;

    /// <summary>
    /// The class lists IDisposable again, so a call through the interface reaches this method and
    /// not the base's. It must therefore call the base itself.
    /// </summary>
    public new void Dispose()
    {
        _server.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Receives a request, and responds with this time in seconds since 1900 and a fraction of 32 bits.
    /// </summary>
    private void Answer(uint seconds, uint fraction = 0, int length = 48, byte kind = 0x24, byte stratum = 2)
    {
        // The client sends each request twice.
        Await(() => _server.Available > 0);
        IPEndPoint? player = null;
        // Both copies are taken, so each Answer adds two entries and leaves no packet that the
        // next Answer could mistake for a new request.
        _questions.Add(_server.Receive(ref player));
        _questions.Add(_server.Receive(ref player));
        var answer = new byte[48];
        answer[0] = kind;
        answer[1] = stratum;
        // The time that the server sent its answer fills the last 8 of 48 bytes, big-endian:
        // seconds at 40, fraction at 44. A length of 40 cuts off exactly these.
        BinaryPrimitives.WriteUInt32BigEndian(answer.AsSpan(40), seconds);
        BinaryPrimitives.WriteUInt32BigEndian(answer.AsSpan(44), fraction);
        _server.Send(answer, length, player);
    }

    /// <summary>
    /// Drops fractions of a second, and fits only dates before February 2036, when the seconds
    /// since 1900 outgrow 32 bits.
    /// </summary>
    private void Answer(DateTime time) => Answer((uint)(time - new DateTime(1900, 1, 1)).TotalSeconds);

    [Fact]
    public void FollowsTheServerAndRemembersItInTheNextRun()
    {
        SaveManager.PrewarmInstance();
        var trust = new List<bool>();
        // A listener that throws must not keep the time from being accepted.
        ValidatedTime.ResponseReceived += static _ => throw new InvalidOperationException();
        ValidatedTime.TrustChanged += trust.Add;
        ValidatedTime.InitializeOnLoad();
        Frame(0);
        Frame(10);
        // Until an answer comes, time runs from the device's clock, here 10 seconds on, and is not
        // trusted.
        Assert.Equal((s_deviceTime.AddSeconds(10), false), (ValidatedTime.UtcTime, ValidatedTime.IsTrusted));
        Assert.Equal(default, ValidatedTime.UtcServerTime);

        Answer(s_serverTime);
        Await(() => trust.Count > 0);
        Assert.True(Assert.Single(trust));
        Frame(10);
        // The clock has moved on by 10 seconds, while UtcServerTime keeps the moment of the
        // answer.
        Assert.Equal((s_serverTime.AddSeconds(10), s_serverTime), (ValidatedTime.UtcTime, ValidatedTime.UtcServerTime));
        Assert.All(_questions, static question => Assert.Equal([0x23, .. new byte[47]], question));

        // The device's clock is two days behind: only the server's response has the right date.
        Frames(3);
        Application.End();
        Preferences.Open(DataFolder);
        SetClock(s_deviceTime);
        SaveManager.PrewarmInstance();
        // Without a network no new answer can arrive, so the server time below must come from the
        // saved preferences.
        Internet.Reachability = NetworkKind.None;
        ValidatedTime.InitializeOnLoad();
        Assert.Equal((s_serverTime, false), (ValidatedTime.UtcServerTime, ValidatedTime.IsTrusted));
        // Once the device's clock is past the saved server time, here by 5 hours, a refresh trusts
        // it without asking the server.
        SetClock(s_serverTime.AddHours(5));
        ValidatedTime.Refresh();
        Assert.True(ValidatedTime.IsTrusted);
    }

    [Fact]
    public void TrustEndsWithTheTimeThatTheClockRunsByItself()
    {
        SaveManager.PrewarmInstance();
        ValidatedTime.InitializeOnLoad();
        Answer(s_serverTime);
        Await(static () => ValidatedTime.IsTrusted);
        // Cuts off further answers, which would renew the trust.
        Internet.Reachability = NetworkKind.None;
        Frame(0);

        var interval = ValidatedTimeConfiguration.Defaults.RefreshInterval;
        Frame(interval);
        Assert.Equal(interval, ValidatedTime.SecondsSinceServerResponse);
        // With the interval above, this makes 71 intervals since the answer, and trust still
        // holds. The 72nd ends it.
        for (var i = 0; i < 70; i++)
        {
            Frame(interval);
        }

        Assert.True(ValidatedTime.IsTrusted);
        Frame(interval);
        Assert.False(ValidatedTime.IsTrusted);
    }

    [Fact]
    public void AfterASleepTheClockFollowsTheDeviceUntilTheNextAnswer()
    {
        SaveManager.PrewarmInstance();
        ValidatedTime.InitializeOnLoad();
        Answer(s_serverTime);
        Await(static () => ValidatedTime.IsTrusted);
        Frames(2);

        // The device's clock jumps 9 hours while the game advances one second, as after a sleep.
        // The clock must take the device's time and lose its trust.
        SetClock(s_deviceTime.AddHours(9));
        Frame(1);
        Assert.Equal((Time.UtcNow, false), (ValidatedTime.UtcTime, ValidatedTime.IsTrusted));
        // Answer waits for a packet, so this also shows that a new request goes out without a call
        // to Refresh.
        Answer(s_serverTime.AddHours(9));
        Await(static () => ValidatedTime.IsTrusted);
    }

    [Fact]
    public void OfflineADeviceClockThatWasWrongForAMomentIsFollowedWhenItIsSetRight()
    {
        Internet.Reachability = NetworkKind.None;
        ValidatedTime.InitializeOnLoad();
        // First a day ahead, then back: the clock must not hold on to the later time.
        foreach (var hours in (int[])[24, 0])
        {
            SetClock(s_deviceTime.AddHours(hours));
            Frame(1);
            Assert.Equal(Time.UtcNow, ValidatedTime.UtcTime);
        }
    }

    [Fact]
    public void AWrongAnswerIsReplacedByOneThatTheDeviceConfirms()
    {
        SaveManager.PrewarmInstance();
        SetClock(s_serverTime);
        ValidatedTime.InitializeOnLoad();
        Answer(s_serverTime.AddYears(3));
        Await(static () => ValidatedTime.UtcServerTime > s_serverTime);
        // The first answer is taken although it is three years from the device's time.
        Assert.Equal(s_serverTime.AddYears(3), ValidatedTime.UtcTime);
        Frame(0);

        ValidatedTime.Refresh();
        Answer(s_serverTime.AddMinutes(1));
        // The second answer agrees with the device to within a minute, so it wins although it sets
        // the clock back.
        Await(static () => ValidatedTime.UtcTime < s_serverTime.AddHours(1));
        Assert.True(ValidatedTime.IsTrusted);
    }

    /// <summary>
    /// The 32-bit count wraps in 2036. 0xFFFFFFFF is the last second before that, 0 the one after
    /// it, and 100,000,000 lies in 2039. The fraction 0x80000000 is half of 2^32, so it adds 0.5
    /// seconds.
    /// </summary>
    [Theory]
    [InlineData(0xFFFFFFFF, 0x80000000, "2036-02-07T06:28:15.5000000Z")]
    [InlineData(0u, 0x80000000, "2036-02-07T06:28:16.5000000Z")]
    [InlineData(100_000_000u, 0u, "2039-04-09T16:14:56.0000000Z")]
    public void TimeGoesOnAfterFebruary2036(uint seconds, uint fraction, string expected)
    {
        DateTime? time = null;
        new NtpClient("127.0.0.1", Port).RequestInternetTime(received => time = received, null, 1);
        Answer(seconds, fraction);
        Await(() => time is not null);
        Assert.Equal(expected, time!.Value.ToString("O"));
    }

    [Fact]
    public void RequestsFiveTimesAndNotifiesEachCallerOnce()
    {
        var client = new NtpClient("127.0.0.1", Port);
        var timeouts = 0;
        Action onTimeout = () => timeouts++;
        client.RequestInternetTime(null, onTimeout, 1);
        // Joins the running request with the same callback, so one timeout is reported and not
        // two.
        client.RequestInternetTime(null, onTimeout, 1);

        // Four responses hold no time, and one is cut off before it.
        Answer(0);
        Answer(5, length: 40);
        Answer(0);
        Answer(0);
        Answer(0);

        Await(() => timeouts > 0);
        Frames(20);
        // Five attempts of two packets each make 10. The extra frames before this give a second
        // notice time to appear.
        Assert.Equal((1, 10), (timeouts, _questions.Count));
    }

    [Fact]
    public void AnAnswerMayBeFollowedByTheNextRequestAtOnce()
    {
        var client = new NtpClient("127.0.0.1", Port);
        var years = new List<int>();
        client.RequestInternetTime(OnAnswer, null, 1);
        Answer(s_serverTime);
        Answer(s_serverTime.AddYears(1));
        Await(() => years.Count == 2);
        Assert.Equal([2030, 2031], years);

        void OnAnswer(DateTime time)
        {
            years.Add(time.Year);
            // Asks again from inside the callback, so the client must be done with the first
            // request before it notifies.
            client.RequestInternetTime(OnAnswer, null, 1);
        }
    }

    [Theory]
    [InlineData(true, "NtpClientRequest.SendRequest: Caught SocketException. Cannot connect to server.")]
    [InlineData(false, "The time server does not answer: the game goes by this computer's clock.")]
    public void LogsOnceThatItCannotConnect(bool isDevelopmentBuild, string warning)
    {
        Application.IsDevelopmentBuild = isDevelopmentBuild;
        // Sending to the broadcast address fails, because it needs an explicit socket option.
        var client = new NtpClient("255.255.255.255", Port);
        // The second round fails in the same way but must add no line to the log.
        for (var question = 1; question <= 2; question++)
        {
            var isOver = false;
            client.RequestInternetTime(null, () => isOver = true, 1);
            Await(() => Logged.Count > 0);
            Frames(60);
            Assert.True(isOver);
        }

        Assert.Equal(["Warning: " + warning], Logged);
    }

    [Fact]
    public void SilenceLastsOneSecondOfGameTimeForEachAttempt()
    {
        var timeouts = 0;
        var request = new NtpClientRequest("127.0.0.1", Port) { TimeoutElapsed = _ => timeouts++ };
        request.Send();
        IPEndPoint? player = null;
        // Takes both packets first, so the request is surely sent before game time is stopped.
        _server.Receive(ref player);
        _server.Receive(ref player);
        Thread.Yield();
        // At a scale of 0 game time stands still, so no number of frames may bring the timeout.
        Time.Scale = 0;
        Frames(50);
        Assert.Equal(0, timeouts);
        Time.Scale = 1;
        Frames(25);
        Assert.Equal(1, timeouts);
    }

    /// <summary>
    /// In binary 0xE4 begins with 11, which in NTP marks an unsynchronized clock; 0x25 has the mode
    /// of a broadcast, not of a reply; and stratum 0 names no valid time source.
    /// </summary>
    [Theory]
    [InlineData(0xE4, 2)]
    [InlineData(0x24, 0)]
    [InlineData(0x25, 2)]
    public void OnlyAServerThatKnowsTheTimeIsBelieved(byte kind, byte stratum)
    {
        DateTime? time = null;
        new NtpClient("127.0.0.1", Port).RequestInternetTime(received => time = received, null, 1);
        Answer(100_000_000u, kind: kind, stratum: stratum);
        // A refused answer leads to another attempt, so a new packet ends the wait without a time.
        Await(() => time is not null || _server.Available > 0);
        Assert.Null(time);
    }

    [Fact]
    public void AnAnswerThatComesBeforeTheStoreIsKept()
    {
        // The answer arrives while no SaveManager exists. It must be kept and written once the
        // store is there.
        ValidatedTime.InitializeOnLoad();
        Answer(s_serverTime);
        Await(static () => ValidatedTime.UtcTime >= s_serverTime);
        SaveManager.PrewarmInstance();
        Frames(3);
        Assert.True(ValidatedTime.IsTrusted);
        Assert.NotEmpty(SaveManager.Instance.Load("Tavro.Ntp.ValidatedTime.UtcServerTime", ""));
    }
}
