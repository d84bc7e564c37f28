using System.Globalization;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>
/// Analytics properties about a child's progress. The values are saved under the keys that the reports use.
/// </summary>
public static class TelemetryCustomUserPropertiesHandler
{
    public const string DEFAULT_STRING_VALUE = "None";
    public const int DEFAULT_INT_VALUE = 0;

    /// <summary>The tiers are the looks of the cards: COOPER is copper, HALO foil.</summary>
    public enum eCustomUserProperties
    {
        NONE = 0,
        TOTAL_TRAINS_HALO_TIER = 1,
        TOTAL_TRAINS_GOLD_TIER = 2,
        TOTAL_TRAINS_SILVER_TIER = 3,
        TOTAL_TRAINS_COOPER_TIER = 4,
        LIST_TRAINS_HALO_TIER = 5,
        LIST_TRAINS_GOLD_TIER = 6,
        LIST_TRAINS_SILVER_TIER = 7,
        LIST_TRAINS_COOPER_TIER = 8,
        TOTAL_COGS_WON = 9,
        TOTAL_SINGLE_RACES_WON = 10,
        TOTAL_SINGLE_RACES_PLAYED = 11,
        TOTAL_PLAYED_RACES = 12,
        TOTAL_TRAINS_UNLOCKED = 13,
    }

    /// <summary>Two of the keys are misleading, but cannot change, because saved games contain them.</summary>
    public static readonly IReadOnlyDictionary<eCustomUserProperties, string> PROPERTY_TO_TELEMETRY_KEY =
        Enum.GetValues<eCustomUserProperties>()
            .Where(static property => property != eCustomUserProperties.NONE)
            .ToDictionary(
                static property => property,
                static property =>
                    property switch
                    {
                        eCustomUserProperties.TOTAL_TRAINS_COOPER_TIER => "TOTAL_COOPER_GOLD_TIER",
                        eCustomUserProperties.LIST_TRAINS_COOPER_TIER => "LIST_COOPER_GOLD_TIER",
                        _ => property.ToString(),
                    }
            );

    private static readonly Dictionary<string, string> s_pendingUpdates = [];

    private static readonly eTrainIDs[] s_trains = Enum.GetValues<eTrainIDs>()[1..];

    public static int GetIntPropertyValue(eCustomUserProperties property) =>
        PROPERTY_TO_TELEMETRY_KEY.TryGetValue(property, out var key)
            ? SaveManager.Instance.Load(key, DEFAULT_INT_VALUE)
            : -1;

    /// <summary>Returns a list of trains, each followed by ";". An empty list is "None" or "".</summary>
    public static string GetStringPropertyValue(eCustomUserProperties property) =>
        PROPERTY_TO_TELEMETRY_KEY.TryGetValue(property, out var key) ? SaveManager.Instance.Load(key, "") : "";

    public static void SetPropertyValue(eCustomUserProperties property, int value)
    {
        if (PROPERTY_TO_TELEMETRY_KEY.TryGetValue(property, out var key))
        {
            SaveManager.Instance.Save(key, value);
            s_pendingUpdates[key] = value.ToString(CultureInfo.InvariantCulture);
        }

        SendPendingProperties();
    }

    public static void SetPropertyValue(eCustomUserProperties property, string? value)
    {
        if (PROPERTY_TO_TELEMETRY_KEY.TryGetValue(property, out var key))
        {
            var text = string.IsNullOrEmpty(value) ? DEFAULT_STRING_VALUE : value;
            SaveManager.Instance.Save(key, text);
            s_pendingUpdates[key] = text;
        }

        SendPendingProperties();
    }

    public static void IncrementProperty(eCustomUserProperties property, int byAmount) =>
        SetPropertyValue(property, GetIntPropertyValue(property) + byAmount);

    public static void SendPendingProperties()
    {
        if (s_pendingUpdates.Count > 0)
        {
            TavroTelemetry.SetUserProperties(s_pendingUpdates);
            s_pendingUpdates.Clear();
        }

        TavroTelemetry.UpdateUserProperties();
    }

    /// <summary>Sets the values of a new player: every train's card is copper, and one train is unlocked.</summary>
    public static void ResetAllCustomUserProperties()
    {
        foreach (var property in PROPERTY_TO_TELEMETRY_KEY.Keys)
        {
            ResetCustomUserProperty(property);
        }

        SendPendingProperties();
    }

    public static void ResetCustomUserProperty(eCustomUserProperties property)
    {
        switch (property)
        {
            case eCustomUserProperties.LIST_TRAINS_COOPER_TIER:
                SetPropertyValue(property, string.Concat(s_trains.Select(static train => train + ";")));
                break;
            case eCustomUserProperties.LIST_TRAINS_HALO_TIER
            or eCustomUserProperties.LIST_TRAINS_GOLD_TIER
            or eCustomUserProperties.LIST_TRAINS_SILVER_TIER:
                SetPropertyValue(property, DEFAULT_STRING_VALUE);
                break;
            case eCustomUserProperties.TOTAL_TRAINS_COOPER_TIER:
                SetPropertyValue(property, s_trains.Length);
                break;
            case eCustomUserProperties.TOTAL_TRAINS_UNLOCKED:
                SetPropertyValue(property, 1);
                break;
            default:
                SetPropertyValue(property, DEFAULT_INT_VALUE);
                break;
        }
    }
}
