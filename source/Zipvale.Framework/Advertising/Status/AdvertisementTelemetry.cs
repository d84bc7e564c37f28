/*
 * Turns AdTelemetryData into TelemetryEvent objects, sends them through TavroTelemetry, and keeps
 * four static counters of watched ads. GetTelemetryEvent only builds an event, LogEvent sends one,
 * and LogOutcome does both. SaveAdCount writes a counter to SaveManager and to a user property
 * under the same key. LoadAdWatchedCount has to run before it, or counting goes on from the values
 * in memory and overwrites the saved ones.
 */
using System.Globalization;
using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>Builds the analytics events of ads, and counts the ads that were watched.</summary>
public static class AdvertisementTelemetry
{
    public const string AD_PROMPT = "ADPROMPT";

    private const string RewardKey = "REWARD_WATCHED_COUNT";
    private const string InterstitialKey = "INTERSTITIAL_WATCHED_COUNT";
    private const string VideoKey = "VIDEO_WATCHED_COUNT";
    private const string HubButtonKey = "HUB_BUTTON_WATCHED_COUNT";

    private static int s_rewardWatched;
    private static int s_interWatched;
    private static int s_videoWatched;
    private static int s_hubButtonWatched;

    /// <summary>
    /// Static counters outlive the world, so they are zeroed when it is emptied and stay at 0 until
    /// they are loaded or counted again.
    /// </summary>
    static AdvertisementTelemetry() =>
        Application.WorldEmptied += static () =>
            s_rewardWatched = s_interWatched = s_videoWatched = s_hubButtonWatched = 0;

    public static TelemetryEvent GetTelemetryEvent(AdTelemetryData data)
    {
        var (location, type) = (data.AdEntry.Location ?? "", data.AdEntry.Type?.ToUpperInvariant() ?? "");
        // For a prompt, the service that last succeeded replaces the one passed in, if there is
        // one.
        var service =
            data.EventName == AD_PROMPT && AdvertisementHelper.LastSuccessfulAdService is { } last
                ? last.ServiceName
                : data.ServiceName;
        var secondary = AdvertisementHelper.SecondaryAdService;
        if (!data.IncludeMediationData)
        {
            // With event SHOWN, type Reward, location Shop, service A and secondary B the name is
            // "SHOWN.REWARD.SHOP.A.B"; without a secondary it ends at "A".
            var name =
                $"{data.EventName}.{type}.{location.ToUpperInvariant()}.{service}"
                + (secondary.Length > 0 ? "." + secondary : "");
            LogMessage(eLevel.SUCCESS, $"Ad Telemetry event: {name}");
            return CreateEvent(name);
        }

        var mediation = CreateEvent(data.EventName);
        if (secondary.Length > 0)
        {
            // This form uses the secondary service up, so that the next event does not inherit it.
            // The local copy still supplies the provider below: with service A and secondary B,
            // mediationService is A and provider is B.
            AdvertisementHelper.SecondaryAdService = "";
            mediation.AddParameter("mediationService", service);
        }

        mediation.AddParameter("ad_type", type);
        mediation.AddParameter("provider", secondary.Length > 0 ? secondary : service);
        mediation.AddParameter("location_name", location);
        if (data.AdDuration.Length > 0)
        {
            mediation.AddParameter("duration", data.AdDuration);
        }

        return mediation;
    }

    public static void LogEvent(TelemetryEvent? telemetryEvent)
    {
        if (telemetryEvent is not null)
        {
            LogMessage(eLevel.INFO, $"Ad Telemetry event: {telemetryEvent.EventName}");
            TavroTelemetry.LogEvent(telemetryEvent, false);
        }
    }

    /// <summary>Logs a mediation event with an error code.</summary>
    internal static void LogOutcome(string eventName, AdConfig.AdEntry entry, string service, string errorCode)
    {
        var outcome = GetTelemetryEvent(new AdTelemetryData(eventName, entry, service, true));
        outcome.AddParameter(AdHandler.ERROR_CODE, errorCode);
        LogEvent(outcome);
    }

    /// <summary>
    /// The switch increments before it returns, so the first reward ad saves 1. A type without a
    /// counter gets an empty key: nothing is saved, but the user properties are still updated.
    /// </summary>
    public static void SaveAdCount(AdConfig.AdType adType)
    {
        var (key, count) = adType switch
        {
            AdConfig.AdType.Interstitial => (InterstitialKey, ++s_interWatched),
            AdConfig.AdType.Video => (VideoKey, ++s_videoWatched),
            AdConfig.AdType.Reward => (RewardKey, ++s_rewardWatched),
            AdConfig.AdType.HubButton => (HubButtonKey, ++s_hubButtonWatched),
            _ => ("", 0),
        };
        if (key.Length > 0)
        {
            SaveManager.Instance.Save(key, count);
            TavroTelemetry.SetUserProperty(key, count.ToString(CultureInfo.InvariantCulture));
        }

        TavroTelemetry.UpdateUserProperties();
    }

    public static void LoadAdWatchedCount()
    {
        // Each counter is its own fallback, so a key that was never saved leaves the value in
        // memory unchanged.
        var store = SaveManager.Instance;
        s_rewardWatched = store.Load(RewardKey, s_rewardWatched);
        s_interWatched = store.Load(InterstitialKey, s_interWatched);
        s_videoWatched = store.Load(VideoKey, s_videoWatched);
        s_hubButtonWatched = store.Load(HubButtonKey, s_hubButtonWatched);
    }

    private static TelemetryEvent CreateEvent(string name)
    {
        var created = new TelemetryEvent(name);
        created.AddParameter("view", AdvertisementHelper.CurrentViewName ?? "");
        created.AddParameter("custom", "True");
        return created;
    }
}
