using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One timed event: it adds up the real time of the frames in which it runs.</summary>
public sealed class TelemetryTimer(string eventName, string parametersJson)
{
    public const string SerializedIdKey = "EVENT_ID";
    public const string SerializedNameKey = "EVENT_NAME";
    public const string SerializedTimeKey = "ACCUMULATED_TIME";
    public const string SerializedParametersKey = "PARAMETERS_JSON";
    public const string ParametersStringDelimiter = "; ";

    /// <summary>Seconds. A longer frame does not count, because the program was suspended.</summary>
    private const float LongestFrame = 1;

    /// <summary>When set, the timer pauses with the game.</summary>
    public bool IsHandlingPauseManager { get; set; }

    public bool IsStarted { get; private set; }

    /// <summary>Seconds.</summary>
    public float AccumulatedTime { get; private set; }

    public string EventId { get; set; } = "";

    public string EventName { get; private set; } = eventName;

    /// <summary>A JSON object of texts, the event's id among them.</summary>
    public string ParametersJson { get; private set; } = parametersJson;

    public Dictionary<string, string> ParametersDictionary =>
        Parameters
            .Where(static pair => pair.Value is not null)
            .ToDictionary(static pair => pair.Key, static pair => $"{pair.Value}");

    /// <summary>The parameters sorted by name, without the id: "Level: 2; Train: Voren".</summary>
    public string ParametersString =>
        string.Join(
            ParametersStringDelimiter,
            Parameters
                .Where(static pair => pair.Key != SerializedIdKey)
                .OrderBy(static pair => pair.Key, StringComparer.InvariantCulture)
                .Select(static pair => $"{pair.Key}: {pair.Value as string}")
        );

    private Hashtable Parameters => string.IsNullOrEmpty(ParametersJson) ? [] : ParametersJson.HashtableFromJson();

    public void Reset() => (AccumulatedTime, IsStarted) = (0, false);

    public void Start(bool reset) => (AccumulatedTime, IsStarted) = (reset ? 0 : AccumulatedTime, true);

    public void Stop() => IsStarted = false;

    public void Update()
    {
        if (!IsStarted || IsHandlingPauseManager && PauseManager.Instance.IsPaused)
        {
            return;
        }

        if (Time.UnscaledDeltaTime <= LongestFrame)
        {
            AccumulatedTime += Time.UnscaledDeltaTime;
            return;
        }

        TavroTelemetry.LogEvent(
            "DEBUG.Timer.DeltaTime",
            new Dictionary<string, string>
            {
                ["AccumulatedTime"] = AccumulatedTime.ToString(CultureInfo.InvariantCulture),
                ["UnscaledDeltaTime"] = Time.UnscaledDeltaTime.ToString(CultureInfo.InvariantCulture),
                ["EventName"] = EventName,
            }
        );
    }

    public Hashtable ToHashtable() =>
        new()
        {
            [SerializedNameKey] = EventName,
            [SerializedTimeKey] = AccumulatedTime,
            [SerializedParametersKey] = ParametersJson,
            [SerializedIdKey] = EventId,
        };

    /// <summary>Values missing from the table are kept. The timer is stopped afterwards.</summary>
    public void FromHashtable(Hashtable table)
    {
        EventName = table[SerializedNameKey] as string ?? EventName;
        AccumulatedTime = table.GetValue(SerializedTimeKey, AccumulatedTime);
        ParametersJson = table[SerializedParametersKey] as string ?? ParametersJson;
        EventId = table[SerializedIdKey] as string ?? EventId;
        Stop();
    }
}
