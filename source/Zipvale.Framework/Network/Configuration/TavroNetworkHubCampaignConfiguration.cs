/*
 * Turns the configured campaigns into location entries, each with a filtered list of apps and the
 * index of the app to show next. Loading reads the two flags for installed apps first, because the
 * filter uses them while each entry is built. GetLocationByType hands out an entry; its
 * SaveAppCyclePosition then advances the index and, for a cycle that resumes, saves it for the
 * next run.
 */
namespace Zipvale.Framework;

/// <summary>Which apps the hub shows where, and in which order.</summary>
public sealed class TavroNetworkHubCampaignConfiguration : FilterableConfiguration
{
    /// <summary>
    /// The code of the app that is put in fifth place, or last in a shorter list. A campaign that shows fewer than five
    /// apps may omit it.
    /// </summary>
    private const string PinnedApp = "QMX";

    private bool _rePrioritizeInstalledApps = true;
    private bool _showInstalledApps;

    public override string Key => "TavroNetworkHubCampaign";

    public List<LocationEntry> Locations { get; private set; } = [];

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }

        _rePrioritizeInstalledApps = file.Values.GetValue("ReprioritizeInstalledApps", true);
        _showInstalledApps = file.Values.GetValue("ShowInstalledApps", false);
        Locations = [];
        foreach (var (type, campaign) in file.Values.GetTable("Campaigns") ?? [])
        {
            // The type is looked up like an app code, so the distribution tables can also block a
            // whole campaign.
            if (
                type is "Hub" or "Interstitial"
                && campaign is Hashtable table
                && TavroNetworkDistributionUtility.IsAppAvailable(type)
            )
            {
                var entry = LocationEntry.FromHashtable(table, this);
                // Must come before the position is loaded, because the key of the saved index
                // begins with the type.
                entry.Type = type;
                entry.LoadAppCyclePosition();
                Locations.Add(entry);
            }
        }
    }

    public LocationEntry? GetLocationByType(string locationType) =>
        Locations.FindLast(entry => entry.Type == locationType);

    public static TavroNetworkCreativesConfiguration.AppMetadata? GetAppMetadata(string appName) =>
        TavroNetworkCreativesConfiguration.GetAppMetadata(appName);

    /// <summary>
    /// Removes blocked apps from the list. Installed apps are removed, moved to the end or kept, as configured. Returns
    /// the same list.
    /// </summary>
    public static List<string> FilterApps(List<string> apps, TavroNetworkHubCampaignConfiguration config)
    {
        // Loops over a copy, because the list itself is changed. If only A of A, B, C is
        // installed, moving it gives B, C, A.
        foreach (var app in apps.ToArray())
        {
            var isInstalled = AppFilter.IsAppInstalled(app);
            if ((isInstalled && !config._showInstalledApps) || !TavroNetworkDistributionUtility.IsAppAvailable(app))
            {
                apps.Remove(app);
            }
            else if (isInstalled && config._rePrioritizeInstalledApps)
            {
                apps.Remove(app);
                apps.Add(app);
            }
        }

        PlacePinnedApp(apps);
        return apps;
    }

    internal static void PlacePinnedApp(List<string> apps)
    {
        if (apps.Remove(PinnedApp))
        {
            // The count is taken after the removal: with six other apps the index is 4, with two
            // it is 2, which appends.
            apps.Insert(Math.Min(4, apps.Count), PinnedApp);
        }
    }

    /// <summary>One campaign.</summary>
    public sealed class LocationEntry
    {
        private TavroNetworkHubCycle.eType _cycleType;

        public string Type { get; set; } = "";
        public List<string> Locations { get; private init; } = [];
        public List<string> Apps { get; private init; } = [];
        public int MaxNbIconToShow { get; private init; }
        public bool SuppressExitGate { get; set; }

        /// <summary>The index of the app that is shown next.</summary>
        public int AppIndex { get; set; }

        private string IndexKey => $"{Type}_TAVRO_NETWORK_CAMPAIGN_INDEX";

        public static LocationEntry FromHashtable(Hashtable table, TavroNetworkHubCampaignConfiguration config)
        {
            // Without the key the list is empty; if the key is there but GetTexts returns null, it
            // holds "Default". Filtering comes before the limit, so blocked apps use up no places:
            // a limit of 3 takes the first three that remain, and 0 means no limit.
            var apps = FilterApps(table.ContainsKey("Apps") ? table.GetTexts("Apps") ?? ["Default"] : [], config);
            var most = table.GetValue("MaxNbIconToShow", 0);
            var cycle = table.GetText("CycleType", nameof(TavroNetworkHubCycle.eType.ResumeCycle));
            return new LocationEntry
            {
                Locations = table.GetTexts("Locations") ?? [],
                _cycleType = TavroNetworkHubCycle.CycleType(cycle),
                MaxNbIconToShow = most,
                SuppressExitGate = table.GetValue("SuppressExitGateOnSuccess", true),
                Apps = most == 0 ? apps : [.. apps.Take(most)],
            };
        }

        /// <summary>Returns the current app. <see cref="Apps"/> must not be empty.</summary>
        public string GetApp() => Apps[AppIndex = AppIndex < Apps.Count ? AppIndex : 0];

        public void LoadAppCyclePosition()
        {
            var saved =
                _cycleType == TavroNetworkHubCycle.eType.ResumeCycle
                    ? SaveManager.Instance.Load(IndexKey, AppIndex)
                    : 0;
            // The list may have become shorter since the index was saved: with 4 apps, a saved 5
            // starts again at 0.
            AppIndex = saved >= 0 && saved < Apps.Count ? saved : 0;
        }

        /// <summary>
        /// After a failure, the popup view calls this and then compares the index with the initial
        /// one to tell whether apps are left to try.
        /// </summary>
        public void SaveAppCyclePosition()
        {
            if (_cycleType == TavroNetworkHubCycle.eType.NoCycle)
            {
                AppIndex = 0;
                return;
            }

            SetNextIndex();
            if (_cycleType == TavroNetworkHubCycle.eType.ResumeCycle)
            {
                SaveManager.Instance.Save(IndexKey, AppIndex);
            }
        }

        /// <summary>
        /// With 3 apps, index 2 is followed by 0. An empty list just counts on, as a remainder by
        /// zero would throw.
        /// </summary>
        public void SetNextIndex() => AppIndex = Apps.Count == 0 ? AppIndex + 1 : (AppIndex + 1) % Apps.Count;
    }
}
