/*
 * Reads the promotable apps and the film resolutions by country from a JSON file into static
 * tables, from which GetAppMetadata and AppNames answer. Loading first merges the tiers, then
 * builds each app, because building an app already rewrites its film names with the tier of the
 * player's country. AppsLoaded is raised at the end, when both tables are complete. Which creative
 * is shown is decided later: SetWeightSelectedURI makes a pick, and the URI properties return the
 * last one.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The texts, pictures and films of each app that can be promoted. All instances share what was loaded last.
/// </summary>
public sealed class TavroNetworkCreativesConfiguration : FilterableConfiguration
{
    private static readonly Dictionary<string, Tier> s_tiers = [];
    private static Dictionary<string, AppMetadata> s_apps = [];
    private static string? s_hubUIAssetPath;

    /// <summary>
    /// The tables outlive the instances, so they are emptied with the world. Dropping the event's
    /// subscribers keeps listeners from the old world from being called by the next load.
    /// </summary>
    static TavroNetworkCreativesConfiguration() =>
        Application.WorldEmptied += static () =>
        {
            s_tiers.Clear();
            (s_apps, s_hubUIAssetPath, AppsLoaded) = ([], null, null);
        };

    public static event Action? AppsLoaded;

    /// <summary>Where the pictures of the hub's own interface are.</summary>
    public static string HubUIAssetPath
    {
        get => s_hubUIAssetPath ?? DefaultHubUIAssetPath;
        set => s_hubUIAssetPath = value;
    }

    public override string Key => "TavroNetworkCreatives";

    private static string DefaultHubUIAssetPath => TavroNetworkSettings.ContentAddress + "TavroNetworkHub/";

    /// <summary>Replaces all apps. Tiers are only added, or replaced by those of the same name.</summary>
    public override void LoadFromJsonFile(JsonFile file)
    {
        if (!ContainsContent(file))
        {
            return;
        }

        HubUIAssetPath = file.Values.GetText("HubUIAssetPath", DefaultHubUIAssetPath);
        // A new dictionary, not a cleared one, so a collection that AppNames returned earlier is
        // left unchanged.
        s_apps = [];
        foreach (var (name, value) in file.Values.GetTable("Tiers") ?? [])
        {
            if (value is Hashtable tier)
            {
                s_tiers[name] = new Tier(tier.GetText("Resolution"), tier.GetTexts("Countries") ?? []);
            }
        }

        foreach (var (code, value) in file.Values.GetTable("Creatives") ?? [])
        {
            if (value is Hashtable app)
            {
                s_apps[code] = AppMetadata.FromHashTable(app) with { Name = code };
            }
        }

        Listeners.Notify(AppsLoaded);
    }

    /// <summary>
    /// Returns null for an unknown app after logging it, so callers must expect that; the hub's
    /// icon view drops such apps from its list.
    /// </summary>
    public static AppMetadata? GetAppMetadata(string appName)
    {
        if (!s_apps.TryGetValue(appName, out var app))
        {
            Zazoriv.Log("Downloads", $"Creatives not found for app name: {appName}");
        }

        return app;
    }

    public static IReadOnlyCollection<AppMetadata> AppNames() => s_apps.Values;

    /// <summary>The resolution of films in some countries.</summary>
    public sealed record Tier(string Resolution, List<string> Countries)
    {
        /// <summary>
        /// Sets the resolution of the player's country in the names of the films. A name ends with the resolution, as
        /// in "ABC_Video_720.mp4".
        /// </summary>
        public static ConfigURIs? ApplyQualityTier(ConfigURIs? list)
        {
            // If no tier lists the country, the result is null and the film names stay as they
            // are.
            var tier = s_tiers.Values.FirstOrDefault(static tier =>
                tier.Countries.Contains(DataServerClient.ClientCountryCode)
            );
            foreach (var creative in list?.Creatives ?? [])
            {
                // Splitting "ABC_Video_720.mp4" gives "ABC", "Video", "720" and "mp4", so the last
                // part but one is the resolution; a tier of "1080" makes it "ABC_Video_1080.mp4".
                // Both texts must have a length: an empty tier would delete the resolution, and
                // Replace throws when asked to find an empty text, as in "ABC_.mp4".
                if (
                    tier is { Resolution.Length: > 0 }
                    && creative.URI.Split('_', '.') is [.., { Length: > 0 } resolution, _]
                )
                {
                    creative.URI = creative.URI.Replace(resolution, tier.Resolution);
                }
            }

            return list;
        }
    }

    /// <summary>
    /// The properties are fixed once set, but the creative lists behind them remember their last
    /// pick, so a new pick shows in each holder of the same record.
    /// </summary>
    public sealed record AppMetadata
    {
        public string Name { get; init; } = "";
        public ConfigURIs? ImageURIInfo { get; init; }
        public ConfigURIs? VideoURIInfo { get; init; }
        public ConfigURIs? IconURIInfo { get; init; }
        public string? Brand { get; init; }

        /// <summary>The package name.</summary>
        public string? StoreKey { get; init; }
        public string? EndCardText { get; init; }
        public string AppNameLine1 { get; init; } = "";
        public string AppNameLine2 { get; init; } = "";
        public bool CheckUserInterest { get; init; }
        public bool HizaZorivBranding { get; init; }

        /// <summary>Unless empty, opened in place of the store page.</summary>
        public string Url { get; init; } = "";

        // The URIs that were picked last.
        public string? ImageURI => ImageURIInfo?.WeightSelectedURI;
        public string? IconURI => IconURIInfo?.WeightSelectedURI;
        public string? VideoURI => VideoURIInfo?.WeightSelectedURI;

        public static AppMetadata FromHashTable(Hashtable table)
        {
            return new AppMetadata
            {
                Brand = table.GetValue<string?>("Brand", null),
                VideoURIInfo = Tier.ApplyQualityTier(Creatives("VideoURI")),
                IconURIInfo = Creatives("IconURI"),
                ImageURIInfo = Creatives("ImageURI"),
                CheckUserInterest = table.GetValue("CheckUserInterest", false),
                StoreKey = table.GetValue<string?>("StoreKey", null),
                EndCardText = table.GetValue<string?>("EndCardText", null),
                HizaZorivBranding = table.GetValue("HizaZorivBranding", false),
                AppNameLine1 = table.GetText("AppNameLine1"),
                AppNameLine2 = table.GetText("AppNameLine2"),
                Url = table.GetText("Url"),
            };

            ConfigURIs? Creatives(string key) =>
                table.GetValue<ArrayList?>(key, null) is { } list ? ConfigURIs.FromArrayList(list) : null;
        }

        /// <summary>
        /// Picks anew and returns the result. A missing list gives null; a list without weight
        /// keeps its earlier pick.
        /// </summary>
        public static string? SetWeightSelectedURI(ConfigURIs? list)
        {
            list?.CalculateWeightedCreative();
            return list?.WeightSelectedURI;
        }
    }
}
