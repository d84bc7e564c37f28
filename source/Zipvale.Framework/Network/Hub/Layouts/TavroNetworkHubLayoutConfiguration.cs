using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Which layouts exist, and which of them each kind of ad may use. These values are not loaded from a server.
/// </summary>
public sealed class TavroNetworkHubLayoutConfiguration
{
    private static readonly Dictionary<eLayout, Layout> s_layouts = new()
    {
        [eLayout.VideoPopup] = new(eLayout.VideoPopup, ["VideoPopupTrigger"]),
        [eLayout.ImagePopup] = new(eLayout.ImagePopup, ["ImagePopup"]),
        [eLayout.LargeIcons] = new(eLayout.LargeIcons, ["LargeIcons"]),
    };

    private static readonly List<eLayout> s_hubButtonLayouts = [eLayout.LargeIcons];
    private static readonly List<eLayout> s_locationTriggerStaticLayouts = [eLayout.ImagePopup];
    private static readonly List<eLayout> s_locationTriggerVideoLayouts = [eLayout.VideoPopup];

    public List<TargetedLocation> TargetedLocations { get; } = [];

    public static bool IsValidLayout(eLayout name, AdConfig.AdType adType) => LayoutsOf(adType).Contains(name);

    public static Layout GetLayoutFromType(eLayout name) => s_layouts[name];

    public Layout GetRandomLayout(AdConfig.AdEntry entry, AdConfig.AdType adType) =>
        GetLayoutFromType(
            FilterByLocationTargetedLayout(entry, LayoutsOf(adType)) is { Count: > 0 } layouts
                ? Dice.Pick(layouts)
                : eLayout.VideoPopup
        );

    public List<eLayout> FilterByLocationTargetedLayout(AdConfig.AdEntry entry, List<eLayout> layouts) =>
        TargetedLocations.FindLast(target => target.Location == entry.Location)?.SupportedLayouts ?? layouts;

    private static List<eLayout> LayoutsOf(AdConfig.AdType adType) =>
        adType switch
        {
            AdConfig.AdType.Interstitial => s_locationTriggerStaticLayouts,
            AdConfig.AdType.HubButton => s_hubButtonLayouts,
            _ => s_locationTriggerVideoLayouts,
        };

    private static eLayout? Parse(string name) =>
        Enum.TryParse(name, out eLayout layout) && Enum.IsDefined(layout) ? layout : null;

    /// <param name="Sections">The names of the templates of the layout's views, in order.</param>
    public sealed record Layout(eLayout Name, string[] Sections)
    {
        /// <summary>Reads a layout from a table. A layout with an unknown name has no sections.</summary>
        public static Layout FromHashTable(Hashtable table) =>
            Parse(table.GetText("Name")) is { } name
                ? new(name, [.. table.GetTexts("Sections") ?? []])
                : new(default, []);
    }

    /// <summary>A location that is limited to some layouts.</summary>
    public sealed record TargetedLocation(string Location, List<eLayout> SupportedLayouts)
    {
        public static TargetedLocation FromHashTable(Hashtable table) =>
            new(
                table.GetText("Location"),
                [.. (table.GetTexts("SupportedLayouts") ?? []).Select(Parse).OfType<eLayout>()]
            );
    }
}
