/*
 * Holds the settings that LoadFromJsonFile reads, with defaults that apply until a file with
 * content for this configuration is loaded. Each load sets the single values and both lists again,
 * so a key that a later file omits goes back to its default. TrackingOptions is the exception,
 * because its entries are merged into the existing table.
 */
namespace Zipvale.Framework;

/// <summary>Whether events are sent, which ones, and to which server.</summary>
public sealed class AmplitudeConfiguration : FilterableConfiguration
{
    public override string Key => "Amplitude";

    public bool Enabled { get; private set; } = true;
    public string ApiKey { get; private set; } = "";

    /// <summary>For testers' devices.</summary>
    public string InternalDevApiKey { get; private set; } = "";

    public bool DebugLogging { get; private set; }
    public bool TrackSessionEvents { get; private set; }
    public bool TelemetryEnabled { get; private set; } = true;
    public bool UseId { get; private set; } = true;
    public bool SearchAdAttributesEnabled { get; private set; } = true;

    /// <summary>
    /// The only events of the game that are sent; if the list is empty, none are. User properties and session events
    /// need not be listed.
    /// </summary>
    public IReadOnlyList<string> TelemetryWhitelist { get; private set; } = [];

    public IReadOnlyList<string> TelemetryBlacklist { get; private set; } = [];
    public string ServerUrlOverride { get; private set; } = AmplitudeClient.DefaultServerUrl;

    /// <summary>Options that are missing from a later configuration keep their values.</summary>
    public Dictionary<string, bool> TrackingOptions { get; } =
        new[]
        {
            "disableADID",
            "disableCarrier",
            "disableCity",
            "disableDMA",
            "disableIDFA",
            "disableIPAddress",
            "disableLatLng",
            "disableRegion",
        }.ToDictionary(static option => option, static _ => true, StringComparer.OrdinalIgnoreCase);

    public override void LoadFromJsonFile(JsonFile file)
    {
        // A file without content for this configuration changes nothing, so the values of an
        // earlier load stay.
        if (!ContainsContent(file))
        {
            return;
        }

        // Some keys differ from their properties: EnableSearchAdsAttributes sets
        // SearchAdAttributesEnabled, TrackSession sets TrackSessionEvents, and UseID sets UseId.
        // Renaming a property must leave these strings alone, or existing files lose their effect.
        var values = file.Values;
        Enabled = values.GetValue("Enabled", true);
        SearchAdAttributesEnabled = values.GetValue("EnableSearchAdsAttributes", true);
        ApiKey = values.GetValue("ApiKey", "");
        InternalDevApiKey = values.GetValue("InternalDevApiKey", "");
        DebugLogging = values.GetValue("DebugLogging", false);
        TrackSessionEvents = values.GetValue("TrackSession", false);
        TelemetryEnabled = values.GetValue("TelemetryEnabled", true);
        UseId = values.GetValue("UseID", true);
        TelemetryWhitelist = values.GetArray<string>("TelemetryWhitelist", []);
        TelemetryBlacklist = values.GetArray<string>("TelemetryBlacklist", []);
        // A missing table counts as empty, so the loop below leaves the options as they are.
        var options = values.GetTable("TrackingOptions") ?? [];
        foreach (var option in options.Keys.Where(static option => option.Length > 0))
        {
            // The table ignores case, so "disablecity" set to false changes the existing
            // disableCity entry, while an unknown name is added as a new one.
            TrackingOptions[option] = options.GetValue(option, true);
        }

        // An override lasts only while the loaded files name it; a file without this key restores
        // the client's default address.
        ServerUrlOverride = values.GetValue("ServerUrlOverride", AmplitudeClient.DefaultServerUrl);
    }
}
