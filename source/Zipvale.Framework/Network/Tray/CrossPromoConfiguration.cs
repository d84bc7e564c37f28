namespace Zipvale.Framework;

/// <summary>The side of the tray on which its "AD" label stands.</summary>
public enum eAdTextPosition
{
    LEFT = 0,
    RIGHT = 1,
}

/// <summary>What the icon tray shows, in which order, and when it opens.</summary>
public sealed class CrossPromoConfiguration : FilterableConfiguration
{
    public const string ConfigFileName = "TavroNetworkDrawer";
    public const string DefaultLocation = "LandingPage";
    public const string AppPositionSaveKey = "TavroNetworkDrawerAppPosition";

    private int _maxNbIconInTray;
    private int _appIndex;
    private TavroNetworkHubCycle.eType _cycleType;
    private JsonFile? _lastFile;

    public CrossPromoConfiguration() => ReadValues([]);

    public override string Key => ConfigFileName;

    /// <summary>By app code, in the order of the icons.</summary>
    public OrderedDictionary<string, CrossPromoAppData> AppDetails { get; } = [];

    /// <summary>The locations by name. Loading a document adds and replaces locations, but removes none.</summary>
    public Dictionary<string, CrossPromoLocation> Locations { get; } = [];

    public bool Enabled { get; private set; }

    public bool SkipLandingPage { get; private set; }

    /// <summary>Whether a parental gate is shown before the store page.</summary>
    public bool ShowAgeGate { get; private set; }

    public bool ShowAgeGateImage { get; private set; }

    public float AgeGateMessageDisplayDelay { get; private set; }

    /// <summary>Seconds after which the closed tray opens by itself; 0 = never.</summary>
    public float AutoOpenTime { get; private set; }

    public int StandardImageResolution { get; private set; }

    public float CrossPromoSceneFadeInTime { get; private set; }

    public string AppCampaignToken { get; private set; } = "";

    public string ProviderToken { get; private set; } = "";

    /// <summary>
    /// The aspect ratio of the screen on which the tray is scaled by exactly <see cref="TrayScaler"/>.
    /// </summary>
    public float TrayTargetAspectRatio { get; private set; }

    public float TrayScaler { get; private set; }

    public string AdTextLocalizationKey { get; private set; } = "";

    public string AdText { get; private set; } = "";

    public eAdTextPosition AdTextPosition { get; private set; }

    /// <summary>Whether the tray is hidden until an icon has loaded.</summary>
    public bool HideTrayIfNoContent { get; private set; }

    /// <summary>Seconds that the tray takes to slide in or out.</summary>
    public float TrayPopUpTime { get; private set; }

    public bool DisableAppButtonUntilLoaded { get; private set; }

    /// <summary>Whether installed apps are moved to the end.</summary>
    public bool ReprioritizeInstalledApps { get; private set; }

    public bool ShowInstalledApps { get; private set; }

    public bool AutoScrollingEnabled { get; private set; }

    /// <summary>Whether later taps need no gate after a gate was passed.</summary>
    public bool SuppressExitGate { get; private set; }

    /// <summary>Whether disabling the tray destroys it for the rest of the run.</summary>
    public bool DestroyCrossPromoOnDisable { get; private set; }

    public string MaskImagePath { get; private set; } = "";

    public string HighlightImagePath { get; private set; } = "";

    public List<string> TextureUris => GetRemoteTextureUris();

    /// <summary>Null for an app that is not listed.</summary>
    public CrossPromoAppData? this[string appCode] => AppDetails.GetValueOrDefault(appCode);

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }

        ReadValues(file.Values);
        AddLocationEntries(file.Values.GetTable("Locations") ?? []);
        var apps = (file.Values.GetTexts("AppDetails") ?? []).Distinct().Where(CanBeShown);
        apps = _maxNbIconInTray == 0 ? apps : apps.Take(_maxNbIconInTray);
        SetApps(ReprioritizeInstalledApps ? InstalledLast(apps) : apps);
        if (AppDetails.Count > 0)
        {
            if (_cycleType == TavroNetworkHubCycle.eType.SessionCycle && ReferenceEquals(file, _lastFile))
            {
                // A new document is read twice, but must move the cycle on only once.
                _appIndex--;
            }

            FilterAppsByCycleType();
            _lastFile = file;
        }
    }

    /// <summary>Adds or replaces locations. A replaced location keeps its counts of this run.</summary>
    public void AddLocationEntries(Hashtable hashtable)
    {
        ArgumentNullException.ThrowIfNull(hashtable);
        foreach (var (name, value) in hashtable)
        {
            if (value is Hashtable table)
            {
                var old = Locations.GetValueOrDefault(name);
                Locations[name] = new CrossPromoLocation(table)
                {
                    CurrentCountTrayStartedOpen = old?.CurrentCountTrayStartedOpen ?? 0,
                    CurrentCountTrayWasAvailable = old?.CurrentCountTrayWasAvailable ?? 0,
                };
            }
        }
    }

    /// <summary>Rotates the apps so that the one whose turn it is comes first.</summary>
    public void FilterAppsByCycleType()
    {
        var index = _cycleType switch
        {
            TavroNetworkHubCycle.eType.ResumeCycle => SaveManager.Instance.Load(AppPositionSaveKey, _appIndex),
            TavroNetworkHubCycle.eType.SessionCycle => (_appIndex + 1) % Math.Max(AppDetails.Count, 1),
            _ => 0,
        };
        _appIndex = index >= 0 && index < AppDetails.Count ? index : 0;
        List<string> apps = [.. AppDetails.Keys.Skip(_appIndex), .. AppDetails.Keys.Take(_appIndex)];
        TavroNetworkHubCampaignConfiguration.PlacePinnedApp(apps);
        SetApps(apps);
    }

    /// <summary>
    /// Saves the index of the first app. If the cycle continues in the next run, the next load begins one app further.
    /// </summary>
    public void SaveAppCycleSettings()
    {
        if (_cycleType == TavroNetworkHubCycle.eType.ResumeCycle && AppDetails.Count > 0)
        {
            _appIndex = (_appIndex + 1) % AppDetails.Count;
        }

        SaveManager.Instance.Save(AppPositionSaveKey, _appIndex);
    }

    /// <summary>The addresses of all icons that may be picked, then those of mask and highlight.</summary>
    public List<string> GetRemoteTextureUris()
    {
        var uris = new List<string>();
        foreach (var app in AppDetails.Values)
        {
            app.AppMetadata?.IconURIInfo.BuildAssetUri(ref uris);
        }

        foreach (var path in (string[])[MaskImagePath, HighlightImagePath])
        {
            if (path.Length > 0)
            {
                uris.Add(UriExtensions.BuildAssetUri(path));
            }
        }

        return uris;
    }

    private void ReadValues(Hashtable values)
    {
        Enabled = values.GetValue("Enabled", true);
        SkipLandingPage = values.GetValue("SkipLandingPage", false);
        ShowAgeGate = values.GetValue("ShowAgeGate", false);
        ShowAgeGateImage = values.GetValue("ShowAgeGateImage", true);
        AgeGateMessageDisplayDelay = values.GetValue("AgeGateMessageDisplayDelay", 1f);
        AutoOpenTime = values.GetValue("AutoOpenTime", 15f);
        StandardImageResolution = values.GetValue("StandardImageResolution", 128);
        CrossPromoSceneFadeInTime = values.GetValue("CrossPromoSceneFadeInTime", 1f);
        AppCampaignToken = values.GetText("AppCampaignToken");
        ProviderToken = values.GetText("ProviderToken");
        TrayTargetAspectRatio = values.GetValue("TrayTargetAspectRatio", 1.333333f);
        TrayScaler = values.GetValue("TrayScaler", 1f);
        AdTextLocalizationKey = values.GetText("AdTextLocalizationKey", "AD_WORD");
        AdText = values.GetText("AdText", "AD");
        AdTextPosition = values.GetValue("AdTextPosition", eAdTextPosition.LEFT);
        HideTrayIfNoContent = values.GetValue("HideTrayIfNoContent", false);
        TrayPopUpTime = values.GetValue("TrayPopUpTime", 0.3f);
        DisableAppButtonUntilLoaded = values.GetValue("DisableAppButtonUntilLoaded", false);
        ReprioritizeInstalledApps = values.GetValue("ReprioritizeInstalledApps", true);
        ShowInstalledApps = values.GetValue("ShowInstalledApps", false);
        _maxNbIconInTray = values.GetValue("MaxNbIconToShow", 0);
        AutoScrollingEnabled = values.GetValue("AutoScrollingEnabled", true);
        _cycleType = TavroNetworkHubCycle.CycleType(values.GetText("CycleType", "NoCycle"));
        SuppressExitGate = values.GetValue("SuppressExitGateOnSuccess", true);
        DestroyCrossPromoOnDisable = values.GetValue("DestroyCrossPromoOnDisable", true);
        MaskImagePath = values.GetText("Mask");
        HighlightImagePath = values.GetText("Highlight");
    }

    private bool CanBeShown(string app) =>
        (ShowInstalledApps || !AppFilter.IsAppInstalled(app))
        && TavroNetworkDistributionUtility.IsAppAvailable(app)
        && TavroNetworkCreativesConfiguration.GetAppMetadata(app) is not null;

    private static IEnumerable<string> InstalledLast(IEnumerable<string> apps) =>
        apps.Where(static app => !AppFilter.IsAppInstalled(app)).Concat(apps.Where(AppFilter.IsAppInstalled));

    private void SetApps(IEnumerable<string> apps)
    {
        AppDetails.Clear();
        foreach (var app in apps)
        {
            AppDetails.Add(app, new CrossPromoAppData(app));
        }
    }
}
