/*
 * Loads the settings that apply across ad services from JSON: which services to try and in which
 * order, how long to wait between ads, and where ads are disabled or restricted. LoadFromJsonFile
 * drives the work and turns missing values into defaults. It relies on ReadCooldown to choose a
 * waiting time by launch count and on ServiceName to bring service names into one form. The
 * cooldown has to be settled before TimedAdInterval, which is calculated from it. The launch count
 * is taken at loading time, so a later change has no effect until the next load.
 */
using System.Globalization;

namespace Zipvale.Framework;

/// <summary>
/// Whether ads are enabled, the order in which services are tried, and the rules that all of them share.
/// </summary>
public sealed class AdvertisementHelperConfiguration : FilterableConfiguration
{
    /// <summary>
    /// The numbers of NONE and CYCLE are also accepted as text in the configuration;
    /// LoadFromJsonFile lists them by hand, so keep both places in step.
    /// </summary>
    public enum PriorityType
    {
        NONE = 0,
        CYCLE = 1,
        WATERFALL = 2,
    }

    public override string Key => "AdvertisementHelper";
    public override bool IsCacheEnabled => false;

    public PriorityType AdPriorityType { get; set; } = PriorityType.WATERFALL;

    public bool Enabled { get; set; }

    /// <summary>
    /// The minimum time between two ads; it depends on how often the game has been launched. A hub that the player
    /// opened does not count as an ad. A service's IgnoreTimeLocations and requests that ignore timers are exempt.
    /// </summary>
    public int SecondsBetweenInterstitials { get; set; }
    public bool AdvertisementWarningEnabled { get; set; }
    public AgeGateChallengeType ChallengeType { get; set; }
    public bool ExitOnAdvertisementAgeGateFail { get; set; }
    public bool RemoveAdvertisementOnAgeGateFail { get; set; }
    public bool AdvertisementWarningShowOnce { get; set; }
    public int AdvertisementWarningFrequency { get; set; } = Defaults.ADVERTISEMENT_WARNING_FREQUENCY;
    /// <summary>
    /// Holds only the base value until a file is loaded; afterwards it is the base plus
    /// SecondsBetweenInterstitials.
    /// </summary>
    public int TimedAdInterval { get; set; } = Defaults.BASE_TIMED_AD_COOL_DOWN;

    /// <summary>Names in upper case, in the configured order.</summary>
    public List<string> AdServices { get; } = [];
    public List<string> ListOfDisabledLocations { get; set; } = Defaults.LIST_OF_DISABLED_LOCATIONS;
    public List<string> ListOfEnabledTelemetryLocations { get; set; } = [];
    public Hashtable FilterActions { get; set; } = [];
    public bool CheckCacheStatusEverySession { get; set; }
    public double HourlyIntervalToCheckCacheStatus { get; set; }
    public int AdulthoodAge { get; set; } = Defaults.ADULTHOOD_AGE;
    public int IntroAdvertisementTimeOutTime { get; set; } = Defaults.INTRO_ADVERTISEMENT_TIME_OUT_TIME;
    public AdvertisementAdConfig.ConditionalRule[] ConditionalLocations { get; set; } = [];
    public AdvertisementAdConfig.eWarningViewAction WarningViewAction { get; set; }

    /// <summary>
    /// Values missing from the file return to their defaults, so nothing carries over from an
    /// earlier load, with two exceptions: ConditionalLocations without new rules, and
    /// SecondsBetweenInterstitials when no interval applies.
    /// </summary>
    public override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }

        var values = file.Values;
        Enabled = values.GetValue(Keys.ENABLED, false);
        // Sets SecondsBetweenInterstitials, which the next statement adds to the base, so the two
        // must stay in this order.
        ReadCooldown(values.GetTable(Keys.COOL_DOWN_INTERVALS) ?? Defaults.COOL_DOWN_INTERVALS);
        // With the default base of 60 and a cooldown of 60 seconds the interval is 120.
        TimedAdInterval =
            values.GetValue(Keys.BASE_TIMED_AD_COOL_DOWN, Defaults.BASE_TIMED_AD_COOL_DOWN)
            + SecondsBetweenInterstitials;
        AdvertisementWarningEnabled = values.GetValue(Keys.ADVERTISEMENT_WARNING_ENABLED, false);
        ChallengeType = values.GetValue(Keys.CHALLENGE_TYPE, AgeGateChallengeType.Default);
        ExitOnAdvertisementAgeGateFail = values.GetValue(Keys.EXIT_ON_ADVERTISEMENT_AGE_GATE_FAIL, false);
        RemoveAdvertisementOnAgeGateFail = values.GetValue(Keys.REMOVE_ADVERTISEMENT_ON_AGE_GATE_FAIL, false);
        AdvertisementWarningShowOnce = values.GetValue(Keys.ADVERTISEMENT_WARNING_SHOW_ONCE, false);
        AdvertisementWarningFrequency = values.GetValue(
            Keys.ADVERTISEMENT_WARNING_FREQUENCY,
            Defaults.ADVERTISEMENT_WARNING_FREQUENCY
        );
        // The list is refilled in place, so code holding a reference to it sees the new services.
        // Without clearing it, a second load would append the names again.
        AdServices.Clear();
        // The order of the file is kept. If the list is missing, the single name "DefaultService"
        // is used, which also passes through ServiceName and ends up as "DEFAULTSERVICE".
        AdServices.AddRange((values.GetTexts(Keys.LIST_OF_AD_SERVICES) ?? ["DefaultService"]).ConvertAll(ServiceName));
        ListOfDisabledLocations =
            values.GetTexts(Keys.LIST_OF_DISABLED_LOCATIONS) ?? Defaults.LIST_OF_DISABLED_LOCATIONS;
        ListOfEnabledTelemetryLocations = values.GetTexts(Keys.LIST_OF_ENABLED_TELEMETRY_LOCATIONS) ?? [];
        FilterActions = values.GetTable(Keys.FILTER_ACTIONS) ?? [];
        CheckCacheStatusEverySession = values.GetValue(Keys.CHECK_CACHE_STATUS_EVERY_SESSION, false);
        HourlyIntervalToCheckCacheStatus = values.GetValue(Keys.HOURLY_INTERVAL_TO_CHECK_CACHE_STATUS, 0.0);
        // Case and surrounding spaces are ignored, so " cycle " and "1" both give CYCLE. Anything
        // else, including a missing or misspelled value, gives WATERFALL.
        AdPriorityType = values.GetText(Keys.PRIORITY_TYPE).Trim().ToUpperInvariant() switch
        {
            nameof(PriorityType.NONE) or "0" => PriorityType.NONE,
            nameof(PriorityType.CYCLE) or "1" => PriorityType.CYCLE,
            _ => PriorityType.WATERFALL,
        };
        AdulthoodAge = values.GetValue(Keys.ADULTHOOD_AGE, Defaults.ADULTHOOD_AGE);
        IntroAdvertisementTimeOutTime = values.GetValue(
            Keys.INTRO_ADVERTISEMENT_TIME_OUT_TIME,
            Defaults.INTRO_ADVERTISEMENT_TIME_OUT_TIME
        );
        // A missing or empty list keeps the rules already in place. Otherwise the new rules
        // replace them all, and items that are not tables are dropped.
        if (values.GetValue<ArrayList?>(Keys.CONDITIONAL_LOCATIONS, null) is { Count: > 0 } rules)
        {
            ConditionalLocations =
            [
                .. rules.OfType<Hashtable>().Select(AdvertisementAdConfig.ConditionalRule.FromHashtable),
            ];
        }

        WarningViewAction = values.GetValue(Keys.WARNING_VIEW_ACTION, AdvertisementAdConfig.eWarningViewAction.NONE);
    }

    /// <summary>
    /// Makes names comparable regardless of how the file writes them and replaces the old name of
    /// the cross-promotion hub by its current key. Other names pass without a check that such a
    /// service exists.
    /// </summary>
    private static string ServiceName(string configured)
    {
        var name = configured.ToUpperInvariant();
        // The comparison follows the conversion to upper case, so the old name is recognized in
        // any casing.
        if (name != TavroNetworkHubWrapper.OLD_MODULE_KEY)
        {
            return name;
        }

        Zazoriv.LogError(
            "Please check ListOfAdServices and change TavroNetworkHub to CrossPromo inside AdvertisementHelper.json"
        );
        return TavroNetworkHubWrapper.MODULE_KEY;
    }

    /// <summary>Reads the seconds between ads from the entry with the highest launch count reached so far.</summary>
    private void ReadCooldown(Hashtable intervals)
    {
        // Until the network service is ready the count is taken as 0, so only entries with a
        // threshold of 0 or less can apply. The default table starts at 1 and then leaves
        // SecondsBetweenInterstitials as it was.
        var launches = TavroNetworkService.IsReady ? TavroNetworkService.UserTelemetry.TotalNbLaunch : 0;
        // Lower than or equal to any threshold, so the first entry that has been reached is
        // accepted.
        var best = int.MinValue;
        foreach (var (key, seconds) in intervals)
        {
            var from = WholeNumber(key);
            // With the intervals 1: 60, 5: 30 and 10: 15 and 7 launches, the entry for 1 gives 60,
            // the one for 5 replaces it with 30, and 10 is not reached yet. The order of the table
            // does not matter, since a lower threshold cannot replace a higher one. If two keys
            // parse to the same number, the later one wins.
            if (from <= launches && from >= best)
            {
                (best, SecondsBetweenInterstitials) = (from, WholeNumber(seconds));
            }
        }

        // Accepts numbers and numeric text alike. Null, text that is no number, a fraction such as
        // 2.5 and a value too large for an int become 0, so an unreadable key counts as a
        // threshold of 0 and an unreadable duration as no wait.
        static int WholeNumber(object? value) =>
            int.TryParse(
                Convert.ToString(value, CultureInfo.InvariantCulture),
                NumberStyles.Any,
                CultureInfo.InvariantCulture,
                out var number
            )
                ? number
                : 0;
    }

    /// <summary>
    /// The names as they appear in the file. They differ from the property names in places, for
    /// example ListOfAdServices for AdServices, so they cannot be replaced by nameof.
    /// </summary>
    public static class Keys
    {
        public const string ENABLED = "Enabled";
        public const string SECONDS_BETWEEN_INTERSTITIALS = "SecondsBetweenInterstitials";
        public const string ADVERTISEMENT_WARNING_ENABLED = "AdvertisementWarningEnabled";
        public const string CHALLENGE_TYPE = "ChallengeType";
        public const string EXIT_ON_ADVERTISEMENT_AGE_GATE_FAIL = "ExitOnAdvertisementAgeGateFail";
        public const string REMOVE_ADVERTISEMENT_ON_AGE_GATE_FAIL = "RemoveAdvertisementOnAgeGateFail";
        public const string ADVERTISEMENT_WARNING_SHOW_ONCE = "AdvertisementWarningShowOnce";
        public const string ADVERTISEMENT_WARNING_FREQUENCY = "AdvertisementWarningFrequency";
        public const string LIST_OF_AD_SERVICES = "ListOfAdServices";
        public const string LIST_OF_DISABLED_LOCATIONS = "ListOfDisabledLocations";
        public const string LIST_OF_ENABLED_TELEMETRY_LOCATIONS = "ListOfEnabledTelemetryLocations";
        public const string FILTER_ACTIONS = "FilterActions";
        public const string CHECK_CACHE_STATUS_EVERY_SESSION = "CheckCacheStatusEverySession";
        public const string PRIORITY_TYPE = "PriorityType";
        public const string HOURLY_INTERVAL_TO_CHECK_CACHE_STATUS = "HourlyIntervalToCheckCacheStatus";
        public const string ADULTHOOD_AGE = "AdulthoodAge";
        public const string INTRO_ADVERTISEMENT_TIME_OUT_TIME = "IntroAdvertisementTimeOutTime";
        public const string CONDITIONAL_LOCATIONS = "ConditionalLocations";
        public const string WARNING_VIEW_ACTION = "WarningViewAction";
        /// <summary>
        /// Names a table that maps a launch count to the seconds between ads from that launch on.
        /// </summary>
        public const string COOL_DOWN_INTERVALS = "CooldownIntervals";
        public const string BASE_TIMED_AD_COOL_DOWN = "BaseTimedAdCooldown";
    }

    public static class Defaults
    {
        public const int ADVERTISEMENT_WARNING_FREQUENCY = 1;
        public const int ADULTHOOD_AGE = 14;
        public const int INTRO_ADVERTISEMENT_TIME_OUT_TIME = 5;
        public const int BASE_TIMED_AD_COOL_DOWN = 60;

        /// <summary>
        /// One step only: 60 seconds from the first launch on.
        /// </summary>
        public static Hashtable COOL_DOWN_INTERVALS => new() { ["1"] = 60 };
        /// <summary>
        /// Returns a new list each time, so editing ListOfDisabledLocations on a configuration
        /// leaves the defaults intact.
        /// </summary>
        public static List<string> LIST_OF_DISABLED_LOCATIONS =>
            ["Parent", "Generic_AllTabs", "Generic_Settings", "Generic_StoreBanner", "Generic_Store", "Generic_FAQ"];
    }
}
