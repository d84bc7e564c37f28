/*
 * Models a single ad placement as a value type and converts it to and from the hashtables that
 * configuration files are parsed into. FromHashtable starts from the defaults in the field
 * initializers and overwrites them from the table, while ToList and ToHashtable turn an entry back
 * into key and value pairs under the same names. AdWrapperConfiguration.ReadLocations calls
 * FromHashtable for each configured placement and then adds the service-wide settings.
 * CheckRequiredKeys is the one part that depends on the player's state, because it compares the
 * entry's conditions with the SaveManager.
 */
using System.Globalization;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>The format of the entries by which an ad service's configuration describes its placements.</summary>
public static class AdConfig
{
    /// <summary>
    /// An entry stores its type as text, and AdExtensions.AdType parses it against these member
    /// names, so renaming a member changes the configuration format. The parse is case-sensitive:
    /// "Reward" gives Reward, but "reward" is logged and gives None. A number in text also parses,
    /// so "4" gives Reward, while "9" is rejected because it is not defined.
    /// </summary>
    public enum AdType
    {
        None = 0,
        Interstitial = 1,
        Video = 2,
        Banner = 3,
        Reward = 4,
        HubButton = 5,
    }

    public enum eCurrencyType
    {
        None = 0,
        Coins = 1,
        Time = 2,
    }

    /// <summary>
    /// These strings are the names used in configuration files, for reading and writing alike, so
    /// changing one makes values stored under the old name unreadable.
    /// </summary>
    public static class Keys
    {
        public const string LocationPrefix = "LocationPrefix";
        public const string Location = "Location";
        public const string Id = "Id";
        public const string Type = "Type";
        public const string Orientation = "Orientation";
        public const string CloseButtonTimer = "CloseButtonTimer";
        public const string Priority = "Priority";
        public const string ShowRewardGate = "ShowRewardGate";
        public const string ShowCloseButton = "ShowCloseButton";
        public const string CloseAutomatically = "CloseAutomatically";
        public const string UseBumperPage = "UseBumperPage";
        public const string ConfigLocation = "ConfigLocation";
        public const string CanSmallClick = "CanSmallClick";
        public const string IsWhiteListed = "IsWhiteListed";
        public const string PaidFrequency = "PaidFrequency";
        public const string UnpaidFrequency = "UnpaidFrequency";
        public const string SecondsBetweenInterstitials = "SecondsBetweenInterstitials";
        public const string Enabled = "Enabled";
        public const string EntryPoint = "EntryPoint";
        public const string RequiredKeys = "RequiredKeys";
        public const string CurrencyValue = "CurrencyValue";
        public const string CurrencyType = "CurrencyType";
        public const string MaxAdsPerDay = "MaxAdsPerDay";
    }

    /// <summary>One placement of a service: where, which ad, and how often.</summary>
    public record struct AdEntry()
    {
        /// <summary>
        /// The explicit constructor call runs the field initializers; default(AdEntry) would skip
        /// them and leave Location null and ShowCloseButton false. Copies of this value share its
        /// RequiredKeys table, because copying a struct copies only the reference. Give a copy its
        /// own table before adding keys to it.
        /// </summary>
        public static readonly AdEntry Empty = new();

        /// <summary>An empty prefix matches every requested prefix.</summary>
        public string? LocationPrefix = "";
        public string? Location = "Default";
        public string? Id = "";
        /// <summary>
        /// Kept as text, so an unknown type survives loading and is reported only when
        /// AdExtensions.AdType is called.
        /// </summary>
        public string? Type = nameof(AdType.Video);
        public int Orientation;
        public int CloseButtonTimer;

        /// <summary>Entries with a lower number are tried first.</summary>
        public int Priority;
        public bool UseAgeGate;
        public bool ShowRewardGate = true;
        /// <summary>
        /// This has no key of its own in the table. ReadLocations copies the service's ShowExitGate
        /// into it after FromHashtable returns.
        /// </summary>
        public bool ShowExitGate = true;
        public bool ShowCloseButton = true;
        public bool CloseAutomatically = true;
        public bool UseBumperPage;
        public int ConfigLocation = 1;
        public bool CanSmallClick = true;

        /// <summary>Whether this placement is exempt from the conditional location rules.</summary>
        public bool IsWhiteListed;

        /// <summary>Every n-th attempt may show an ad; 0 = never.</summary>
        public int PaidFrequency;
        public int UnpaidFrequency;
        public int SecondsBetweenInterstitials;
        /// <summary>
        /// False unless configured, so a placement that omits the key stays switched off.
        /// </summary>
        public bool Enabled;
        public string? EntryPoint = "Default";

        /// <summary>The ad is shown only if each of these save keys holds the given value.</summary>
        public Hashtable? RequiredKeys = [];
        public int CurrencyValue;
        public string? CurrencyType = nameof(eCurrencyType.None);

        /// <summary>For reward ads; 0 sets no limit.</summary>
        public int MaxAdsPerDay;

        /// <summary>
        /// Never returns null: a null table gives a warning and an entry made of defaults, which is
        /// disabled and has the location "Default".
        /// </summary>
        public static AdEntry FromHashtable(Hashtable? table)
        {
            var entry = new AdEntry();
            if (table is null)
            {
                LogMessage(eLevel.WARNING, "Hashtable expected for parameter 'table'. Different type was received.");
                return entry;
            }

            // Each field is passed by reference, already holding its default, so Read can
            // overwrite it in place. A new configurable field needs a key, a line here and a pair
            // in ToList.
            table.Read(Keys.Enabled, ref entry.Enabled);
            table.Read(Keys.Id, ref entry.Id);
            table.Read(Keys.Orientation, ref entry.Orientation);
            table.Read(Keys.CloseButtonTimer, ref entry.CloseButtonTimer);
            table.Read(Keys.Type, ref entry.Type);
            table.Read(Keys.LocationPrefix, ref entry.LocationPrefix);
            table.Read(Keys.Location, ref entry.Location);
            table.Read(Keys.Priority, ref entry.Priority);
            table.Read(Keys.SecondsBetweenInterstitials, ref entry.SecondsBetweenInterstitials);
            table.Read(Keys.IsWhiteListed, ref entry.IsWhiteListed);
            table.Read(Keys.PaidFrequency, ref entry.PaidFrequency);
            table.Read(Keys.UnpaidFrequency, ref entry.UnpaidFrequency);
            table.Read(Keys.ShowCloseButton, ref entry.ShowCloseButton);
            table.Read(Keys.CloseAutomatically, ref entry.CloseAutomatically);
            table.Read(Keys.UseBumperPage, ref entry.UseBumperPage);
            table.Read(Keys.ConfigLocation, ref entry.ConfigLocation);
            table.Read(Keys.CanSmallClick, ref entry.CanSmallClick);
            table.Read(Keys.RequiredKeys, ref entry.RequiredKeys);
            table.Read(Keys.CurrencyValue, ref entry.CurrencyValue);
            table.Read(Keys.CurrencyType, ref entry.CurrencyType);
            table.Read(Keys.MaxAdsPerDay, ref entry.MaxAdsPerDay);
            table.Read(Keys.ShowRewardGate, ref entry.ShowRewardGate);
            return entry;
        }

        /// <summary>
        /// The RequiredKeys table is handed over by reference, so the result and this entry refer
        /// to the same conditions.
        /// </summary>
        public readonly Hashtable ToHashtable() => new(ToList());

        public readonly List<KeyValuePair<string, object?>> ToList() =>
            [
                new(Keys.Enabled, Enabled),
                new(Keys.LocationPrefix, LocationPrefix),
                new(Keys.Location, Location),
                new(Keys.Id, Id),
                new(Keys.Orientation, Orientation),
                new(Keys.CloseButtonTimer, CloseButtonTimer),
                new(Keys.Type, Type),
                new(Keys.IsWhiteListed, IsWhiteListed),
                new(Keys.UnpaidFrequency, UnpaidFrequency),
                new(Keys.PaidFrequency, PaidFrequency),
                new(Keys.SecondsBetweenInterstitials, SecondsBetweenInterstitials),
                new(Keys.ShowCloseButton, ShowCloseButton),
                new(Keys.CloseAutomatically, CloseAutomatically),
                new(Keys.UseBumperPage, UseBumperPage),
                new(Keys.ConfigLocation, ConfigLocation),
                new(Keys.CanSmallClick, CanSmallClick),
                new(Keys.Priority, Priority),
                new(Keys.RequiredKeys, RequiredKeys),
                new(Keys.EntryPoint, EntryPoint),
                new(Keys.CurrencyValue, CurrencyValue),
                new(Keys.CurrencyType, CurrencyType),
                new(Keys.MaxAdsPerDay, MaxAdsPerDay),
                new(Keys.ShowRewardGate, ShowRewardGate),
            ];

        /// <summary>A template for writing a configuration; the same for every entry.</summary>
        public readonly ArrayList JsonData() =>
            [
                new Hashtable
                {
                    // The values come from Empty and not from this instance, so the template shows
                    // a disabled placement at "Default" with both frequencies at 0.
                    [Keys.Enabled] = Empty.Enabled,
                    [Keys.Id] = Empty.Id,
                    [Keys.Location] = Empty.Location,
                    [Keys.PaidFrequency] = Empty.PaidFrequency,
                    [Keys.UnpaidFrequency] = Empty.UnpaidFrequency,
                },
            ];

        /// <summary>
        /// All conditions must hold. A null or empty table sets no condition and passes.
        /// </summary>
        public readonly bool CheckRequiredKeys() =>
            RequiredKeys?.All(static pair => IsSaved(pair.Key, pair.Value)) ?? true;

        /// <summary>
        /// Tests the saved value as text, bool, whole number and float in turn, and one match is
        /// enough. An expected "5" matches a saved text "5" or a saved number 5; 2.5 fails the
        /// whole-number parse and is compared as a float; true becomes "True", which is no number,
        /// so only the bool test can match. A null never matches, as its text is not a number
        /// either.
        /// </summary>
        private static bool IsSaved(string key, object? expected)
        {
            var (store, culture) = (SaveManager.Instance, CultureInfo.InvariantCulture);
            // The invariant culture keeps 2.5 as "2.5" on devices whose language writes a decimal
            // comma, so the parsing below reads the same number.
            var text = Convert.ToString(expected, culture);
            // The key must exist before any value is compared. Otherwise a fallback passed to
            // Load, such as int.MinValue, could equal the expected value and pass for a saved one.
            return store.ContainsKey(key)
                && (
                    (expected is string { Length: > 0 } && store.Load(key, "") == text)
                    || (expected is bool flag && store.Load(key, !flag) == flag)
                    || (
                        int.TryParse(text, NumberStyles.Any, culture, out var whole)
                        && store.Load(key, int.MinValue) == whole
                    )
                    || (
                        float.TryParse(text, NumberStyles.Any, culture, out var number)
                        && store.Load(key, float.MinValue) == number
                    )
                );
        }
    }
}
