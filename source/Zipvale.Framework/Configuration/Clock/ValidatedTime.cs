using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A clock for what must not depend on how the device's clock is set. It follows a time server, and knows whether its
/// time can be trusted. Before the first answer it follows the device.
/// </summary>
public sealed class ValidatedTime : SingletonComponent<ValidatedTime>
{
    private const string KeyPrefix = "Tavro.Ntp.ValidatedTime";
    private const string ServerTimeKey = KeyPrefix + ".UtcServerTime";
    private const string SecondsKey = KeyPrefix + ".SecondsSinceServerResponse";

    /// <summary>Maximum seconds for each step of a request to the time server.</summary>
    private const float Timeout = 1;

    /// <summary>Values recorded in this run. They are also saved, as soon as the save store exists.</summary>
    private static readonly Dictionary<string, string> s_recorded = [];

    /// <summary>The device corrects its clock by less than that.</summary>
    private static readonly TimeSpan s_shortestSleep = TimeSpan.FromMinutes(1);

    private static ValidatedTimeConfiguration? s_configuration;
    private static NtpClient? s_client;
    private static SaveManager? s_store;
    private static bool s_hasReceived;
    private static DateTime s_referenceTime = Time.UtcNow;
    private static double s_referenceTimestamp = Time.RealSinceStart;

    /// <summary>The last whole second at which the clock checked whether it is trusted.</summary>
    private int _lastStep = (int)Time.RealSinceStart;

    /// <summary>When the program started, by the device's clock as it is set now.</summary>
    private DateTime _deviceStart = DeviceStart;

    static ValidatedTime() => Application.WorldEmptied += ForgetRun;

    /// <summary>Raised when the time that a server has sent is recorded.</summary>
    public static event Action<ValidatedTime>? ResponseReceived;

    /// <summary>Raised when an answer has changed whether the clock is trusted.</summary>
    public static event Action<bool>? TrustChanged;

    public static DateTime UtcTime
    {
        get => s_referenceTime.AddSeconds(Time.RealSinceStart - s_referenceTimestamp);
        set => (s_referenceTime, s_referenceTimestamp) = (value, Time.RealSinceStart);
    }

    public static DateTime LocalTime => TimeZoneInfo.ConvertTimeFromUtc(UtcTime, Time.Clock.LocalTimeZone);

    /// <summary>
    /// The last time that a server has sent, in this run or an earlier one; otherwise DateTime's minimum.
    /// </summary>
    public static DateTime UtcServerTime
    {
        get => ParseTime(Load(ServerTimeKey));
        set => Save(ServerTimeKey, value);
    }

    /// <summary>Seconds that the program has run since <see cref="UtcServerTime"/>.</summary>
    public static int SecondsSinceServerResponse
    {
        get => int.TryParse(Load(SecondsKey), CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
        set => Save(SecondsKey, value);
    }

    public static bool IsTrusted =>
        IsClientTimeTrusted(UtcTime, UtcServerTime, SecondsSinceServerResponse, s_configuration);

    private static DateTime DeviceStart => Time.UtcNow.AddSeconds(-Time.RealSinceStart);

    /// <summary>Called once the first scene is loaded.</summary>
    public static void InitializeOnLoad() => PrewarmInstance();

    /// <summary>Uses another time server.</summary>
    internal static void UseServer(string hostName, int port) => s_client = new NtpClient(hostName, port);

    /// <summary>Requests the time, unless there is no internet.</summary>
    public static void Refresh()
    {
        if (!s_hasReceived)
        {
            UtcTime = Time.UtcNow;
        }

        if (TavroInternetReachability.Instance.IsInternetReachable)
        {
            s_client ??= new NtpClient(
                FrameworkSettings.Instance.OrNull()?.Get<ConfigurationsSettings>().OrNull()?.TimeServer
                    ?? ConfigurationsSettings.DefaultTimeServer
            );
            s_client.RequestInternetTime(OnInternetTimeReceived, null, Timeout);
        }
    }

    /// <param name="drift">Seconds that the clock has run since the server's last answer.</param>
    public static bool IsClientTimeTrusted(
        DateTime clientTime,
        DateTime serverTime,
        float drift,
        ValidatedTimeConfiguration? configuration
    ) =>
        configuration != null
        && ApproximatelyEquals(clientTime, serverTime, configuration.ErrorMargin)
        && configuration.ErrorMargin.TotalSeconds > drift;

    public static bool ApproximatelyEquals(DateTime one, DateTime other, TimeSpan margin) =>
        (one - other).Duration() <= margin;

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"IsTrusted=\"{IsTrusted}\", LocalTime=\"{LocalTime}\", UtcTime=\"{UtcTime}\""
        );

    protected override void Initialize()
    {
        base.Initialize();
        s_configuration = DynamicConfiguration.Create<ValidatedTimeConfiguration>();
        Refresh();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged += OnNetworkReachabilityChanged;
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged -= OnNetworkReachabilityChanged;
        }
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        base.OnApplicationPause(isPaused);
        if (!isPaused)
        {
            Refresh();
        }
    }

    protected override void Update()
    {
        base.Update();
        FollowDeviceAfterSleep();
        // As soon as the save store exists, this saves the values that were received before.
        GetStore();
        if (s_configuration == null)
        {
            return;
        }

        var interval = Math.Max(s_configuration.RefreshInterval, 0);
        if (interval > 0)
        {
            var step = (int)Time.RealSinceStart / interval * interval;
            if (step <= _lastStep)
            {
                return;
            }

            _lastStep = step;
        }

        SecondsSinceServerResponse += interval;
        if (!IsTrusted)
        {
            Refresh();
        }
    }

    /// <summary>
    /// Real time stands still while the computer sleeps, on Linux and macOS, so the clock would be late afterwards. As
    /// after a start, it follows the device again until the next answer, also if the device's clock is then set back.
    /// </summary>
    private void FollowDeviceAfterSleep()
    {
        var jump = DeviceStart - _deviceStart;
        _deviceStart += jump;
        if (jump > s_shortestSleep || !s_hasReceived && jump < -s_shortestSleep)
        {
            s_hasReceived = false;
            Refresh();
        }
    }

    private static void OnNetworkReachabilityChanged(bool isReachable)
    {
        if (isReachable)
        {
            Refresh();
        }
    }

    private static void OnInternetTimeReceived(DateTime time)
    {
        Zazoriv.LogFormat(nameof(ValidatedTime), "NTP Time Received: {0}", time);
        if (!Replaces(time, UtcServerTime))
        {
            return;
        }

        var wasTrusted = IsTrusted;
        s_hasReceived = true;
        SecondsSinceServerResponse = 0;
        UtcServerTime = time;
        UtcTime = time;
        Listeners.Notify(ResponseReceived, Instance);
        if (IsTrusted != wasTrusted)
        {
            Listeners.Notify(TrustChanged, !wasTrusted);
        }
    }

    /// <summary>
    /// Whether an answer replaces a recorded time: if it is later, or if the device's clock confirms the answer but not
    /// the record. Otherwise, one wrong answer from the future would exclude all right ones.
    /// </summary>
    private static bool Replaces(DateTime answer, DateTime recorded)
    {
        return answer > recorded || IsConfirmed(answer) && !IsConfirmed(recorded);

        static bool IsConfirmed(DateTime time) =>
            s_configuration != null && ApproximatelyEquals(time, Time.UtcNow, s_configuration.ErrorMargin);
    }

    private static void Save<T>(string key, T value)
    {
        var store = GetStore();
        s_recorded[key] = string.Create(CultureInfo.InvariantCulture, $"{value}");
        store.OrNull()?.SaveThreadSafe(key, s_recorded[key]);
    }

    private static string? Load(string key)
    {
        var store = GetStore();
        return s_recorded.GetValueOrDefault(key) ?? store.OrNull()?.Load(key, "");
    }

    /// <summary>
    /// Returns the save store, or null if there is none yet. The clock starts before the store, and must not create it.
    /// </summary>
    private static SaveManager? GetStore()
    {
        if (SaveManager.IsInstanceNull)
        {
            return null;
        }

        if (s_store != SaveManager.Instance)
        {
            s_store = SaveManager.Instance;
            s_store.AddEncryptedKey(ServerTimeKey);
            s_store.AddEncryptedKey(SecondsKey);
            HandOver(s_store);
        }

        return s_store;
    }

    /// <summary>
    /// Saves an answer that arrived before the store existed, if it replaces what an earlier run has received.
    /// </summary>
    private static void HandOver(SaveManager store)
    {
        if (!Replaces(ParseTime(s_recorded.GetValueOrDefault(ServerTimeKey)), ParseTime(store.Load(ServerTimeKey, ""))))
        {
            s_recorded.Clear();
        }

        foreach (var (key, value) in s_recorded)
        {
            store.SaveThreadSafe(key, value);
        }
    }

    private static DateTime ParseTime(string? text) => StoredDate.Parse(text) ?? default;

    /// <summary>Resets everything to its state at the start of a run.</summary>
    private static void ForgetRun()
    {
        s_client?.ClearRequest();
        s_client = null;
        s_configuration = null;
        s_store = null;
        s_hasReceived = false;
        s_recorded.Clear();
        ResponseReceived = null;
        TrustChanged = null;
    }
}
