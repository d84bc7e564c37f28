using static Zipvale.Framework.TavroNetworkCreativesConfiguration;
using static Zipvale.Framework.TavroNetworkHubButtonConfig;

namespace Zipvale.Framework;

/// <summary>Which apps the hub button shows, where it may appear, and which pictures it needs.</summary>
public sealed class TavroNetworkHubButtonConfiguration : FilterableConfiguration
{
    /// <summary>
    /// The default locations. <see cref="FindLocation"/> ignores them, because their values are no tables: there is no
    /// button until a document names its locations.
    /// </summary>
    public static readonly Hashtable LOCATIONS = new()
    {
        ["MainMenu"] = LocationEntry.Empty,
        ["InGame"] = LocationEntry.Empty,
    };

    private string _cycleType = Defaults.CycleType;

    public enum eAnimationType
    {
        Simple = 0,
        Complex = 1,
    }

    public override string Key => "TavroNetworkHubButton";

    public List<ButtonType> SimpleAnimations { get; private set; } = Defaults.SimpleAnimations;
    public TavroNetworkHubCycle.eType CycleType => TavroNetworkHubCycle.CycleType(_cycleType);
    public bool ShowExitGate { get; set; } = true;

    /// <summary>Whether a gate is shown before the hub itself, not only before the stores.</summary>
    public bool UseButtonAgeGate { get; set; }
    public int StandardImageResolution { get; set; }
    public int FetchFromServerInHours { get; set; }
    public Hashtable? Locations { get; set; }
    public bool ReprioritizeInstalledApps { get; set; }

    /// <summary>
    /// With <see cref="ReprioritizeInstalledApps"/>, the installed apps follow the others if there are fewer others
    /// than this, and are left out otherwise.
    /// </summary>
    public int IconCountToReprioritizeInstalledApps { get; set; }

    /// <summary>0 sets no limit.</summary>
    public int MaxNbIconToShow { get; set; }
    public string Mask { get; set; } = "";
    public string Outline { get; set; } = "";

    /// <summary>
    /// The codes of the apps, in the order in which they are shown. A code may have a suffix after "_".
    /// </summary>
    public List<string> Apps { get; set; } = Defaults.Apps;

    /// <summary>The addresses of all pictures that the button needs.</summary>
    public List<string> TextureUris { get; set; } = [];

    /// <summary>An absent value goes back to its default; an absent list stays as it was.</summary>
    public override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }

        var values = file.Values;
        ShowExitGate = values.GetValue(nameof(ShowExitGate), true);
        UseButtonAgeGate = values.GetValue(nameof(UseButtonAgeGate), false);
        StandardImageResolution = values.GetValue(nameof(StandardImageResolution), 128);
        FetchFromServerInHours = Math.Max(values.GetValue(nameof(FetchFromServerInHours), 24), 1);
        ReprioritizeInstalledApps = values.GetValue(nameof(ReprioritizeInstalledApps), true);
        IconCountToReprioritizeInstalledApps = values.GetValue(nameof(IconCountToReprioritizeInstalledApps), 5);
        MaxNbIconToShow = values.GetValue(nameof(MaxNbIconToShow), 0);
        _cycleType = values.GetText(nameof(CycleType), Defaults.CycleType);
        Mask = values.GetText(nameof(Mask));
        Outline = values.GetText(nameof(Outline));
        if (values.GetTexts(nameof(Apps)) is { } apps)
        {
            Apps = ChooseApps(apps);
        }

        if (values.GetTexts(nameof(SimpleAnimations)) is { } animations)
        {
            // Each menu reads the document again, which must not make the animations repeat earlier.
            var used = SimpleAnimations.FindAll(static animation => animation.IsUsed);
            SimpleAnimations = animations.ConvertAll(name => new ButtonType(
                name,
                used.Exists(animation => animation.Name == name)
            ));
        }

        if (values.ContainsKey("ComplexAnimations"))
        {
            Zazoriv.LogError("Unsupported animation type, please switch to simple animation");
        }

        Locations = values.GetTable(nameof(Locations)) ?? LOCATIONS;
        TextureUris = GetRemoteTextureUris(Apps, Mask, Outline);
    }

    /// <summary>Null where the location has no settings.</summary>
    public LocationEntry? FindLocation(string? location) =>
        location is not null && Locations?.GetTable(location) is { } table ? LocationEntry.FromHashtable(table) : null;

    /// <summary>
    /// Returns the addresses of each app's icons, each time followed by those of the mask and the outline.
    /// </summary>
    public static List<string> GetRemoteTextureUris(List<string> apps, string? maskPath, string? outlinePath)
    {
        ArgumentNullException.ThrowIfNull(apps);
        var frame = new[] { maskPath, outlinePath }.Where(static path => !string.IsNullOrEmpty(path));
        List<string> uris = [];
        foreach (var app in apps)
        {
            GetAppMetadata(app)?.IconURIInfo.BuildAssetUri(ref uris);
            uris.AddRange(frame.Select(static path => UriExtensions.BuildAssetUri(path!)));
        }

        return uris;
    }

    /// <summary>
    /// Picks one of the app's icons at random and returns its name; returns an empty name if the app has none.
    /// </summary>
    public static string ExpandIconName(string app) =>
        AppMetadata.SetWeightSelectedURI(GetAppMetadata(app)?.IconURIInfo) ?? "";

    public static List<LocationEntry> GetLocationEntries(Hashtable hashtable)
    {
        ArgumentNullException.ThrowIfNull(hashtable);
        return [.. hashtable.Values.OfType<Hashtable>().Select(LocationEntry.FromHashtable)];
    }

    internal static string WithoutSuffix(string app) => app.Split('_')[0];

    protected override void ApplyOverrides(JsonFile? file, Hashtable? overrides)
    {
        base.ApplyOverrides(file, overrides);
        if (Locations is { Count: 0 })
        {
            TavroNetworkHubButtonManager.Instance.RemoveTavroNetworkHubButton(clearCache: true);
        }
    }

    private List<string> ChooseApps(List<string> apps)
    {
        if (ReprioritizeInstalledApps)
        {
            var installedApps = UserActivity.ListOfInstalledApps();
            var byInstalled = apps.ToLookup(app => installedApps.Contains(WithoutSuffix(app)));
            apps = [.. byInstalled[false]];
            if (apps.Count < IconCountToReprioritizeInstalledApps)
            {
                apps.AddRange(byInstalled[true]);
            }
        }

        var available = apps.Where(TavroNetworkDistributionUtility.IsAppAvailable);
        return [.. MaxNbIconToShow == 0 ? available : available.Take(MaxNbIconToShow)];
    }

    /// <summary>A variant of the button, with the name of its template.</summary>
    public sealed class ButtonType(string name, bool isUsed)
    {
        public string Name { get; } = name;
        public bool IsUsed { get; set; } = isUsed;
    }

    public static class Defaults
    {
        public const string CycleType = nameof(TavroNetworkHubCycle.eType.NoCycle);

        public static List<ButtonType> SimpleAnimations => [new("Icon_Sparkle", isUsed: false)];
        public static List<string> Apps => [];
    }
}
