using System.Security.Cryptography;
using System.Text;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>The timers in the save store, with a hash that detects corruption, not tampering.</content>
public sealed partial class TimedEventsManager
{
    private const string HashKeyEnding = "Validation";

    public static string TimerValidationHashSalt => Application.Identifier;

    public string TimerValidationHashKey => _saveManagerKey + HashKeyEnding;

    /// <summary>In upper-case hexadecimal.</summary>
    public static string GetMd5HashString(string text) =>
        Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    public void SaveTimers(string key, Dictionary<string, TelemetryTimer> timers)
    {
        var records = new Hashtable();
        foreach (var (name, timer) in timers)
        {
            records[name] = timer.ToHashtable();
            DebugLog("Saved timed event \"{0}\" ({1:N6}).", name, timer.AccumulatedTime);
        }

        var json = records.ToJson() ?? "";
        if (json.Length > 0)
        {
            SaveManager.Instance.Save(key, json);
        }

        SaveManager.Instance.Save(key + HashKeyEnding, GetMd5HashString(TimerValidationHashSalt + json));
        if (timers.Count > 0)
        {
            DebugLog("Saved {0} timed events.", timers.Count);
        }
    }

    /// <summary>The stored timers, all stopped; none when they do not match their hash.</summary>
    public Dictionary<string, TelemetryTimer> LoadTimers(string key)
    {
        SaveManager.Instance.Load();
        var (json, hash) = (SaveManager.Instance.Load(key, ""), SaveManager.Instance.Load(key + HashKeyEnding, ""));
        if (json.Length == 0)
        {
            return [];
        }

        if (!hash.Equals(GetMd5HashString(TimerValidationHashSalt + json), StringComparison.OrdinalIgnoreCase))
        {
            DebugLog("Failed to load timed events.");
            TavroTelemetry.LogDebug("Failed to load timed events. Invalid hash.");
            OnLoadValidationFailed?.Invoke();
            return [];
        }

        var timers = new Dictionary<string, TelemetryTimer>();
        foreach (var (name, stored) in json.HashtableFromJson())
        {
            if (stored is not Hashtable record)
            {
                Zazoriv.LogWarning(Tag, $"The stored timed event {name} is damaged and is ignored.");
                continue;
            }

            var timer = timers[name] = new TelemetryTimer(name, "");
            timer.FromHashtable(record);
            DebugLog("Loaded timed event \"{0}\" ({1:N6}).", name, timer.AccumulatedTime);
        }

        if (timers.Count > 0)
        {
            DebugLog("Loaded {0} timed events.", timers.Count);
        }

        return timers;
    }
}
