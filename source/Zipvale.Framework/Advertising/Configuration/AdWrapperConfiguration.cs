/*
 * Holds the settings that the configurations of ad services have in common and fills them from a
 * JSON file. LoadFromJsonFile reads the plain values first and the placements afterwards, because
 * ReadLocations copies ShowExitGate into each entry it builds. Code can add further placements
 * through AddLocation, which accepts one entry per location name. Loading a list of placements
 * replaces the current one, including entries added that way.
 */
namespace Zipvale.Framework;

/// <summary>Base class of the configurations of ad services: the switch, the delays and the placements.</summary>
public abstract class AdWrapperConfiguration : FilterableConfiguration
{
    public override bool IsCacheEnabled => false;

    public bool Enabled { get; set; }
    public List<string> IgnoreFrequencies { get; set; } = [];
    public bool InterstitialsFirstRun { get; set; }
    public int MinutesBeforeFirstAd { get; set; }
    public int SecondsBeforeFirstAdForSession { get; set; }

    /// <summary>Seconds that one attempt to cache or display may take.</summary>
    public int AdHandlerWaitTime { get; set; } = Defaults.AdHandlerWaitTime;
    public int AdHandlerCleanupTimer { get; set; } = Defaults.AdHandlerCleanupTimer;
    /// <summary>
    /// Never reads as null: the first read, or the first after null was assigned, stores a fresh
    /// default list. Storing it matters, since AddLocation adds to the list returned here and the
    /// entry would otherwise be lost.
    /// </summary>
    public List<AdConfig.AdEntry> Locations
    {
        get => field ??= Defaults.Locations;
        set;
    }
    public List<string> Parameters { get; set; } = [];
    public string SDKPrimaryID { get; set; } = "";
    public string SDKSecondaryID { get; set; } = "";
    public bool TestModeEnabled { get; set; }
    public bool PreloadRequired { get; set; } = Defaults.PreloadRequired;
    public bool PreloadOnInitialize { get; set; }
    public List<string> IgnoreTimeLocations { get; set; } = [];
    public bool UseAdvertisementButton { get; set; }
    /// <summary>
    /// Copied into the placements while they are loaded, so setting it later does not change
    /// entries that already exist.
    /// </summary>
    public bool ShowExitGate { get; set; } = Defaults.ShowExitGate;

    /// <summary>An absent value is reset to its default; an absent list is kept.</summary>
    public override void LoadFromJsonFile(JsonFile file)
    {
        // A file without content for this configuration leaves the current values untouched
        // instead of resetting them.
        if (!ContainsContent(file))
        {
            return;
        }

        var values = file.Values;
        Enabled = values.GetValue(nameof(Enabled), false);
        SDKPrimaryID = values.GetText(nameof(SDKPrimaryID));
        SDKSecondaryID = values.GetText(nameof(SDKSecondaryID));
        TestModeEnabled = values.GetValue(nameof(TestModeEnabled), false);
        PreloadRequired = values.GetValue(nameof(PreloadRequired), Defaults.PreloadRequired);
        PreloadOnInitialize = values.GetValue(nameof(PreloadOnInitialize), false);
        MinutesBeforeFirstAd = values.GetValue(nameof(MinutesBeforeFirstAd), 0);
        SecondsBeforeFirstAdForSession = values.GetValue(nameof(SecondsBeforeFirstAdForSession), 0);
        UseAdvertisementButton = values.GetValue(nameof(UseAdvertisementButton), false);
        ShowExitGate = values.GetValue(nameof(ShowExitGate), Defaults.ShowExitGate);
        InterstitialsFirstRun = ReadFirstRun(values);
        AdHandlerWaitTime = values.GetValue(nameof(AdHandlerWaitTime), Defaults.AdHandlerWaitTime);
        AdHandlerCleanupTimer = values.GetValue(nameof(AdHandlerCleanupTimer), Defaults.AdHandlerCleanupTimer);
        // Must come after ShowExitGate has been read, or the entries would receive the previous
        // value.
        ReadLocations(values);
        IgnoreTimeLocations = values.GetTexts(nameof(IgnoreTimeLocations)) ?? IgnoreTimeLocations;
        IgnoreFrequencies = values.GetTexts(nameof(IgnoreFrequencies)) ?? IgnoreFrequencies;
        Parameters = values.GetTexts(nameof(Parameters)) ?? Parameters;
    }

    /// <summary>
    /// The first entry for a location wins and a later one is logged and dropped. Names are
    /// compared with case, so "default" and "Default" can coexist. The default list already holds
    /// "Default", so adding an entry of that name to it has no effect.
    /// </summary>
    public void AddLocation(AdConfig.AdEntry entry)
    {
        if (Locations.Exists(other => other.Location == entry.Location))
        {
            Zazoriv.Log(nameof(AdWrapperConfiguration), $"An AdEntry already exists for location {entry.Location}");
            return;
        }

        Locations.Add(entry);
    }

    /// <summary>
    /// The current spelling decides whenever it is present, even if its value is false. Only
    /// without it is the old key consulted, and false is the result if that is missing too.
    /// </summary>
    private static bool ReadFirstRun(Hashtable values)
    {
        if (values.ContainsKey(nameof(InterstitialsFirstRun)))
        {
            return values.GetValue(nameof(InterstitialsFirstRun), false);
        }

        Zazoriv.LogWarning(
            "One of your AdWrapper configs is using the old, incorrect spelling of 'IntersitialsFirstRun'. Please correct it to 'InterstitialsFirstRun'."
        );
        return values.GetValue(Keys.OldInterstitialsFirstRun, false);
    }

    /// <summary>
    /// A missing key keeps the current placements, an explicit null restores the defaults, another
    /// value that is not a list changes nothing, and a list replaces them all, even when it is
    /// empty.
    /// </summary>
    private void ReadLocations(Hashtable values)
    {
        if (!values.TryGetValue(nameof(Locations), out var locations))
        {
            return;
        }

        if (locations is not ArrayList list)
        {
            Locations = locations is null ? Defaults.Locations : Locations;
            return;
        }

        const string Interstitial = nameof(AdConfig.AdType.Interstitial);
        // The configured country codes are in upper case and the comparison respects case, so only
        // an upper-case client code matches. Without the setting the result is false.
        var isStaticOnly =
            values.GetUpperCaseTexts(Keys.ShowStaticInterstitialsOnly)?.Contains(DataServerClient.ClientCountryCode)
            ?? false;
        List<AdConfig.AdEntry> entries = [];
        foreach (var item in list)
        {
            // An item that is not a table becomes null here and yields a disabled default entry,
            // so the new list has as many entries as the configured one.
            var entry = AdConfig.AdEntry.FromHashtable(item as Hashtable);
            (entry.ShowExitGate, entry.EntryPoint) = (ShowExitGate, Interstitial);
            // In a listed country each placement becomes an interstitial, so a "Reward" or
            // "Banner" entry loses its configured type.
            entry.Type = isStaticOnly ? Interstitial : entry.Type;
            // Entries are structs and Add stores a copy, so all changes must be made before this
            // call.
            entries.Add(entry);
        }

        Locations = entries;
    }

    /// <summary>The keys that are not the names of properties.</summary>
    public static class Keys
    {
        /// <summary>
        /// This misspelling is the literal key in older files; correcting it would stop them from
        /// being read.
        /// </summary>
        public const string OldInterstitialsFirstRun = "IntersitialsFirstRun";
        public const string ShowStaticInterstitialsOnly = "ShowStaticInterstitialsOnly";
    }

    public static class Defaults
    {
        public const int AdHandlerWaitTime = 10;
        public const int AdHandlerCleanupTimer = 30;
        public const bool PreloadRequired = true;
        public const bool ShowExitGate = true;

        /// <summary>
        /// Builds a new list on each access, so that adding a placement to one service's
        /// configuration does not alter another's.
        /// </summary>
        public static List<AdConfig.AdEntry> Locations => [AdConfig.AdEntry.Empty];
    }
}
