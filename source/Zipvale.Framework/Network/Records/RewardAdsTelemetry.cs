/*
 * Sends reward ad events and updates running totals on the user's telemetry record. The button
 * methods store their entry point and currency amount in static fields, and CloseRewardedAd reuses
 * them, so a close is logged with the details of the latest button event. The totals go through
 * Update, which changes the record, reports the new value and saves.
 */
using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Logs the analytics of reward ads, and keeps their totals in the player's record.</summary>
public static class RewardAdsTelemetry
{
    /// <summary>
    /// These three fields describe the latest button event; before the first one, a close is logged
    /// with "Unknown" and a quantity of 0.
    /// </summary>
    private static string s_rewardEntryPoint = "Unknown";
    private static string s_rewardEntryPointDetails = "Unknown";
    private static int s_currencyValueRewarded;

    /// <summary>
    /// The member names are logged as text, so renaming one changes the logged value.
    /// </summary>
    public enum eSkipResult
    {
        Unknown = 0,
        Skipped = 1,
        NotSkipped = 2,
        NotSkippable = 3,
    }

    public static void CacheRewardedAd(string adResult, string adType) =>
        TavroTelemetry.LogEvent(
            "CacheRewardedAd",
            new Dictionary<string, string> { ["result"] = adResult, ["type"] = adType }
        );

    public static void ShowRewardedAdButton(string entryPoint, string entryPointDetails, int currencyValueRewarded) =>
        LogRewardedAdButtonEvent("ShowRewardedAdButton", entryPoint, entryPointDetails, currencyValueRewarded);

    /// <summary>
    /// Logs the event even when there is no user; only the total depends on one.
    /// </summary>
    public static void TapRewardedAdButton(string entryPoint, string entryPointDetails, int currencyValueRewarded)
    {
        LogRewardedAdButtonEvent("TapRewardedAdButton", entryPoint, entryPointDetails, currencyValueRewarded);
        Update("AD_REWARDED_TOTAL_TAPS", static record => ++record.TotalRewardedAdButtonTaps);
    }

    public static void TapRewardedAdCTA(string entryPoint, string entryPointDetails, int currencyValueRewarded) =>
        LogRewardedAdButtonEvent("TapRewardedAdCTA", entryPoint, entryPointDetails, currencyValueRewarded);

    /// <summary>
    /// The fields must be set before the event is logged, because ButtonParameters reads them. A
    /// direct call with another event name also replaces the details used by the next close.
    /// </summary>
    public static void LogRewardedAdButtonEvent(
        string eventName,
        string entryPoint,
        string entryPointDetails,
        int currencyValueRewarded
    )
    {
        (s_rewardEntryPoint, s_rewardEntryPointDetails, s_currencyValueRewarded) = (
            entryPoint,
            entryPointDetails,
            currencyValueRewarded
        );
        TavroTelemetry.LogEvent(eventName, ButtonParameters());
    }

    public static void CloseRewardedAd(AdRewardInfo.RewardResult rewardResult, double duration, bool isSkippable)
    {
        // A success counts as NotSkippable only if the ad could not be skipped; a skippable ad
        // watched to success gives NotSkipped. A failed reward gives Skipped whatever isSkippable
        // says, and other results give NotSkipped.
        var skipResult = rewardResult switch
        {
            AdRewardInfo.RewardResult.RewardSucces when !isSkippable => eSkipResult.NotSkippable,
            AdRewardInfo.RewardResult.RewardFailed => eSkipResult.Skipped,
            _ => eSkipResult.NotSkipped,
        };
        var parameters = ButtonParameters();
        parameters["skippable_result"] = skipResult.ToString();
        // The fraction is dropped, not rounded: 29.9 is logged as 29.
        parameters["total_duration"] = MathExtensions.Truncate(duration).ToString(CultureInfo.InvariantCulture);
        parameters["exit_reason"] = "ReturnGame";
        TavroTelemetry.LogEvent("CloseRewardedAd", parameters);
    }

    public static void UpdateTotalRewardedAdsCached() =>
        Update("AD_REWARDED_TOTAL_CACHE", static record => ++record.TotalRewardedAdsCached);

    public static void UpdateTotalRewardedAdsViewed() =>
        Update("AD_REWARDED_TOTAL_VIEWS", static record => ++record.TotalRewardedAdsViewed);

    /// <summary>
    /// Adds to the total, so pass the amount of one reward, not a sum so far.
    /// </summary>
    public static void UpdateTotalCurrencyFromRewardedAds(int currencyValue) =>
        Update("AD_REWARDED_TOTAL_CURRENCY", record => record.TotalCurrencyFromRewardedAds += currencyValue);

    /// <summary>
    /// Replaces the stored flag, and reports and saves it even if it has not changed.
    /// </summary>
    public static void UpdateRewardedAdsEligibility(bool eligible) =>
        Update("AD_REWARDED_ELIGIBLE", record => record.RewardedAdsEligible = eligible);

    /// <summary>
    /// Builds a new dictionary on each call, so CloseRewardedAd can add its own entries without
    /// affecting later events.
    /// </summary>
    private static Dictionary<string, string> ButtonParameters() =>
        new()
        {
            ["entry_point"] = s_rewardEntryPoint,
            ["entry_point_details"] = s_rewardEntryPointDetails,
            ["currency_given_qty"] = s_currencyValueRewarded.ToString(CultureInfo.InvariantCulture),
            ["type"] = nameof(AdWrapper.eSDKType.ThirdParty),
        };

    /// <summary>
    /// The change function must return the value after the change, as that is what gets reported;
    /// this is why the counters use ++ before the field. With no user, the function is not run, and
    /// that count is dropped rather than kept for later.
    /// </summary>
    private static void Update(string property, Func<TavroNetworkTracking, object> change)
    {
        if (TavroNetworkService.User is { } user)
        {
            TavroNetworkUser.SetUserProperty(property, change(user.UserTelemetry));
            // Saved after the change has run, so the stored record includes it.
            user.SaveTelemetry();
        }
    }
}
