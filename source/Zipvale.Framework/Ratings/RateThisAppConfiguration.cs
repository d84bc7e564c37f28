namespace Zipvale.Framework;

/// <summary>When the rating prompt may be shown, and where the store's pages are.</summary>
public sealed class RateThisAppConfiguration : FilterableConfiguration
{
    private static readonly Hashtable s_stores = new()
    {
        ["GOOGLEPLAY"] = "https://play.google.com/store/apps/details",
        ["AMAZON"] = "https://www.amazon.com/gp/mas/dl/android",
        ["IOS"] = "https://apps.apple.com/app/id",
    };

    private readonly PlatformSpecificUrl _platformUrl = new(s_stores);

    public override string Key => "RateThisApp";

    public bool UseAgeGate { get; private set; }

    public int MinLoopsSession { get; private set; } = 1;

    public int MinLoopsLifetime { get; private set; } = 5;

    public int MaxPerSession { get; private set; } = 1;

    /// <summary>The address of the store's pages, without query and placeholders.</summary>
    public string Url => CutAt('{', CutAt('?', _platformUrl.Url));

    public override void LoadFromJsonFile(JsonFile file)
    {
        _platformUrl.Load(file.Values["Url"] as Hashtable ?? s_stores);
        UseAgeGate = file.Values.GetValue("UseAgeGate", false);
        MinLoopsSession = file.Values.GetValue("MinLoopsSession", 1);
        MinLoopsLifetime = file.Values.GetValue("MinLoopsLifetime", 5);
        MaxPerSession = file.Values.GetValue("MaxPerSession", 1);
    }

    private static string CutAt(char mark, string url) => url.IndexOf(mark) is > 0 and var index ? url[..index] : url;
}
