/*
 * Works out whether an ad may show at a location, and which of its entries are left to show.
 * CanShowInterstitial fills the caller's list with the enabled entries, renews the daily reward
 * count, then runs ServiceRules, which gathers flags about the service as a whole, and
 * LocationRules, which strikes entries from that same list until a rule leaves none. Both add to
 * one eShowInterstitialResult, where 0 means that the ad may show. ShowInterstitial shows the
 * surviving entries, or logs a refusal through Reasons. Preloading calls FrequencyCheck,
 * TimerCheck and MaxAdsPerDayShown directly, so changes to them affect loading as well as showing.
 */
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <content>The rules that decide whether an ad may show. The result contains all failures of the service's rules, but
/// only the first failure of the location's rules.</content>
public abstract partial class AdWrapper
{
    /// <summary>The refusals for which analytics report that the player is not eligible for ads.</summary>
    private const eShowInterstitialResult Ineligible =
        eShowInterstitialResult.FIRST_LAUNCH_CHECK_FAILED
        | eShowInterstitialResult.SHOW_MINUTES_BEFORE_FIRST_AD_FAILED
        | eShowInterstitialResult.FREQUENCY_CHECK_FAILED;

    /// <summary>
    /// Each refusal has a bit of its own so that several can be held together: disabled and offline
    /// give 1 | 2 = 3. A new value must be an unused power of two.
    /// </summary>
    [Flags]
    public enum eShowInterstitialResult
    {
        SUCCESS = 0,
        ADVERTISEMENT_DISABLED = 1,
        INTERNET_UNREACHABLE = 2,
        FIRST_LAUNCH_CHECK_FAILED = 4,
        SHOW_MINUTES_BEFORE_FIRST_AD_FAILED = 8,
        NO_ADS_IN_LOCATION_ENABLED = 16,
        LOCATION_PREFIX_UNDEFINED = 32,
        GLOBAL_TIMER_FAILED = 128,
        FREQUENCY_CHECK_FAILED = 256,
        AD_TIMER_FAILED = 512,
        REQUIRED_KEY_CHECK_FAILED = 1024,
        CONDITIONAL_LOCATION_SHOWN = 2048,
        MAX_ADS_SHOWN_TODAY = 4096,
        SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED = 8192,
    }

    /// <summary>
    /// Counts as 0 while there is no play time tracker, so a MinutesBeforeFirstAd above 0 then
    /// refuses the ad.
    /// </summary>
    private static int MinutesPlayed => PlayTimeTrackerEvents.PlayTimeTracking?.TotalPlaytime ?? 0;

    /// <summary>
    /// For callers that need only the verdict: the surviving entries go into a list that is
    /// dropped.
    /// </summary>
    public virtual eShowInterstitialResult CanShowInterstitial(
        string location,
        string locationPrefix,
        int frequency,
        bool ignoreTimers
    ) => CanShowInterstitial(location, locationPrefix, [], frequency, ignoreTimers);

    /// <param name="listOfAds">Receives the entries that pass.</param>
    public virtual eShowInterstitialResult CanShowInterstitial(
        string location,
        string locationPrefix,
        List<AdConfig.AdEntry> listOfAds,
        int frequency,
        bool ignoreTimers
    )
    {
        // The list is refilled with a copy of the matches, so the rules can remove entries from it
        // without touching Configuration.Locations.
        listOfAds.Clear();
        listOfAds.AddRange(EntriesAt(location));

        // A location that has reached its daily limit is never preloaded, so the count must be reset here.
        listOfAds.ForEach(entry => UpdateMaxAdsTimeStamp(entry.AdType()));
        var result = ServiceRules(eShowInterstitialResult.SUCCESS, location, ignoreTimers);
        // Runs even after a service rule has failed, so one result can name both kinds of failure.
        result = LocationRules(result, location, locationPrefix, listOfAds, frequency);
        var isEligible = result == eShowInterstitialResult.SUCCESS;
        LogMessage(isEligible ? eLevel.SUCCESS : eLevel.ERROR, $"{_moduleKey}, CanShowInterstitial : {result}");
        // Reads the list after filtering: a location rule that removes the last entry sends no
        // update, while a service refusal or the daily limit can leave a reward entry in front and
        // report false.
        if (listOfAds is [{ Type: nameof(AdConfig.AdType.Reward) }, ..])
        {
            RewardAdsTelemetry.UpdateRewardedAdsEligibility(isEligible);
        }

        return result;
    }

    /// <summary>Resets the daily count of reward ads when the day is over, by the validated clock.</summary>
    public void UpdateMaxAdsTimeStamp(AdConfig.AdType adType)
    {
        if (adType != AdConfig.AdType.Reward)
        {
            return;
        }

        // While the count is 0, each call moves the start to now, so the 24 hours run from the
        // last check before the first counted ad, not from midnight. With a count of 2 and 86,400
        // seconds gone, hours is 24 and both values are reset; after 82,800 seconds it is 23 and
        // they stay.
        var (store, now) = (SaveManager.Instance, AdUtils.GetValidatedUnixTimestamp());
        var hours = AdUtils.GetValidatedSecondsSinceDisplayed(store.Load(FIRST_SHOWN_DAILY_AD, now)) / 3600;
        if (store.Load(ADS_SHOWN_TODAY_COUNT, 0) == 0 || hours >= FULL_DAY)
        {
            store.Save(FIRST_SHOWN_DAILY_AD, now);
            store.Save(ADS_SHOWN_TODAY_COUNT, 0);
        }
    }

    /// <summary>
    /// A single reward entry at its limit refuses the whole list. A limit of 3 passes with 2 ads
    /// shown and refuses with 3; a limit of 0 means no limit. The count is stored under a key
    /// without a service name, so the services share it. Call UpdateMaxAdsTimeStamp first, or a
    /// count from an earlier day still applies.
    /// </summary>
    public bool MaxAdsPerDayShown(List<AdConfig.AdEntry> sortedAds)
    {
        foreach (var entry in sortedAds)
        {
            if (entry is { MaxAdsPerDay: not 0, Type: nameof(AdConfig.AdType.Reward) })
            {
                var shown = SaveManager.Instance.Load(ADS_SHOWN_TODAY_COUNT, 0);
                LogMessage(eLevel.INFO, $"{_moduleKey} : Ads shown today : {shown} of {entry.MaxAdsPerDay}");
                if (entry.MaxAdsPerDay <= shown)
                {
                    return true;
                }
            }
        }

        return false;
    }

    /// <summary>
    /// Goes on after a failure, so that the result names each rule that was broken. It starts from
    /// previousResult, which lets an override add flags of its own before or after calling this.
    /// </summary>
    protected virtual eShowInterstitialResult ServiceRules(
        eShowInterstitialResult previousResult,
        string location,
        bool ignoreTimer
    )
    {
        var result = previousResult;
        FailIf(!Configuration.Enabled, eShowInterstitialResult.ADVERTISEMENT_DISABLED);
        FailIf(!TavroInternetReachability.Instance.IsInternetReachable, eShowInterstitialResult.INTERNET_UNREACHABLE);
        FailIf(
            _isFirstLaunch && !Configuration.InterstitialsFirstRun && !location.Contains("HubButton"),
            eShowInterstitialResult.FIRST_LAUNCH_CHECK_FAILED
        );
        // Only the time rules below are waived. A disabled service, a missing connection or a
        // first launch still refuses the ad.
        if (ignoreTimer)
        {
            return result;
        }

        FailIf(
            MinutesPlayed < Configuration.MinutesBeforeFirstAd,
            eShowInterstitialResult.SHOW_MINUTES_BEFORE_FIRST_AD_FAILED
        );
        FailIf(
            AdUtils.GetSecondsSinceInitialization(_initializationTime) < Configuration.SecondsBeforeFirstAdForSession,
            eShowInterstitialResult.SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED
        );
        // Measured from the time that AdvertisementHelper holds, not from this service's own
        // timers. With 60 seconds required and 45 gone, wait is 15 and the ad is refused; at 60
        // seconds wait is 0 and it passes.
        var wait =
            AdvertisementHelper.Configuration.SecondsBetweenInterstitials
            - AdUtils.GetSecondsSinceDisplayed(AdvertisementHelper.LastShownTime);
        if (wait > 0 && !Configuration.IgnoreTimeLocations.Contains(location))
        {
            LogMessage(eLevel.WARNING, $"Waiting time : {wait}");
            result |= eShowInterstitialResult.GLOBAL_TIMER_FAILED;
        }

        return result;

        void FailIf(bool fails, eShowInterstitialResult flag) => result |= fails ? flag : 0;
    }

    /// <summary>
    /// Stops at the first rule that fails and adds its flag to previousResult. The entries still in
    /// listOfAds on success are the ones to show, so the filtering is part of the result.
    /// </summary>
    protected virtual eShowInterstitialResult LocationRules(
        eShowInterstitialResult previousResult,
        string location,
        string locationPrefix,
        List<AdConfig.AdEntry> listOfAds,
        int frequency
    )
    {
        if (listOfAds.Count == 0)
        {
            return previousResult | eShowInterstitialResult.NO_ADS_IN_LOCATION_ENABLED;
        }

        // Comes before any filtering, so an entry at its limit refuses the location even if a
        // later rule would have removed that entry.
        if (MaxAdsPerDayShown(listOfAds))
        {
            return previousResult | eShowInterstitialResult.MAX_ADS_SHOWN_TODAY;
        }

        if (locationPrefix != "")
        {
            LogMessage(eLevel.INFO, $"Requested location Prefix : {locationPrefix}");
            // An entry without a prefix of its own serves any requested prefix.
            if (NoneLeft(entry => string.IsNullOrEmpty(entry.LocationPrefix) || entry.LocationPrefix == locationPrefix))
            {
                return previousResult | eShowInterstitialResult.LOCATION_PREFIX_UNDEFINED;
            }
        }

        var isSkipped = AdvertisementHelper.Configuration.ConditionalLocations.Any(SkipsLocationBeingShown);
        // The conditions run in this order and stop at the first that empties the list. Take two
        // entries with paid frequencies 2 and 3 at attempt 4: the frequency rule removes the
        // second, and the timer and key rules then judge only the first. When a conditional rule
        // applies, only white-listed entries go on; otherwise that filter does not run at all.
        return previousResult
            | (
                isSkipped && NoneLeft(static entry => entry.IsWhiteListed)
                    ? eShowInterstitialResult.CONDITIONAL_LOCATION_SHOWN
                : NoneLeft(entry => FrequencyCheck(entry, frequency, location))
                    ? eShowInterstitialResult.FREQUENCY_CHECK_FAILED
                : NoneLeft(TimerCheck) ? eShowInterstitialResult.AD_TIMER_FAILED
                : NoneLeft(static entry => entry.CheckRequiredKeys())
                    ? eShowInterstitialResult.REQUIRED_KEY_CHECK_FAILED
                : eShowInterstitialResult.SUCCESS
            );

        // Removes the failing entries for good, so the next rule and the caller see only the
        // survivors.
        bool NoneLeft(Predicate<AdConfig.AdEntry> stays)
        {
            listOfAds.RemoveAll(entry => !stays(entry));
            return listOfAds.Count == 0;
        }
    }

    /// <summary>
    /// Passes an entry that has no location, whose location is exempt from timers, or whose
    /// location this service has not yet requested since it was created. Otherwise the entry's own
    /// interval must have gone by; exactly the interval is enough.
    /// </summary>
    protected virtual bool TimerCheck(AdConfig.AdEntry entry) =>
        entry.Location is not { } location
        || Configuration.IgnoreTimeLocations.Contains(location)
        || !_locationTimer.TryGetValue(location, out var time)
        || AdUtils.GetSecondsSinceDisplayed(time) >= entry.SecondsBetweenInterstitials;

    /// <summary>
    /// A paid frequency of 3 passes attempts 3 and 6 but not 4, and attempt 0 passes with any
    /// frequency other than 0. A frequency of 0 never passes, and testing it first also prevents a
    /// division by zero.
    /// </summary>
    protected virtual bool FrequencyCheck(AdConfig.AdEntry entry, int attemptFrequency, string location) =>
        entry.PaidFrequency != 0 && attemptFrequency % entry.PaidFrequency == 0;

    /// <summary>
    /// A rule without services applies to every service. The location comes from
    /// AdvertisementHelper and not from the request's parameter, so LocationBeingShown has to be up
    /// to date before the rules run.
    /// </summary>
    private bool SkipsLocationBeingShown(AdvertisementAdConfig.ConditionalRule rule) =>
        (rule.ServicesToCheck.Length == 0 || rule.ServicesToCheck.Contains(_moduleKey))
        && rule.SkipDisplayForTheseLocations.Contains(AdvertisementHelper.LocationBeingShown)
        && rule.LocationsCheckedForCondition.Any(shown =>
            AdvertisementStatusHandler.DidShowAdAtLocation(shown, rule.ServicesToCheck)
        );

    /// <summary>
    /// Turns the flags into log text, one line for each entry in the table whose flag is set.
    /// </summary>
    private string Reasons(eShowInterstitialResult result, string location, string prefix)
    {
        var at = "Location " + location;
        (eShowInterstitialResult Flag, string Line)[] reasons =
        [
            (eShowInterstitialResult.ADVERTISEMENT_DISABLED, "Disabled"),
            (eShowInterstitialResult.INTERNET_UNREACHABLE, "Internet not Reachable"),
            (eShowInterstitialResult.FIRST_LAUNCH_CHECK_FAILED, $"{at} failed not first launch"),
            (
                eShowInterstitialResult.SHOW_MINUTES_BEFORE_FIRST_AD_FAILED,
                $"{at} failed not enough minutes spent in App before first Ad {MinutesPlayed} minutes"
            ),
            (
                eShowInterstitialResult.SESSION_PLAY_TIME_BEFORE_FIRST_AD_FAILED,
                $"{at} failed not enough seconds spent in this session before first Ad {Configuration.SecondsBeforeFirstAdForSession} seconds needed"
            ),
            (eShowInterstitialResult.NO_ADS_IN_LOCATION_ENABLED, $"{at} does not have any Ads Enabled"),
            (
                eShowInterstitialResult.LOCATION_PREFIX_UNDEFINED,
                $"{at} exists but does not have the Location Prefix {prefix} defined"
            ),
            (
                eShowInterstitialResult.GLOBAL_TIMER_FAILED,
                $"{at} failed Global Timer Check (LastInterstitialTime time is < InterstitialsTimeInterval."
            ),
            (eShowInterstitialResult.FREQUENCY_CHECK_FAILED, $"{at} failed Frequency check"),
            (
                eShowInterstitialResult.AD_TIMER_FAILED,
                $"{at} failed Ad Timer Check (TIMED_LOCATIONS contains Locations, time is < SecondsBetweenInterstitial."
            ),
            (eShowInterstitialResult.REQUIRED_KEY_CHECK_FAILED, $"{at} failed Required Keys check."),
        ];
        // HasFlag is true of a 0 flag for any result, so SUCCESS must stay out of the table. A
        // result of 2 | 256 = 258 gives the internet line and the frequency line.
        return string.Concat(
            reasons.Where(reason => result.HasFlag(reason.Flag)).Select(static reason => "\n" + reason.Line)
        );
    }
}
