using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

public static class AdExtensions
{
    /// <summary>The entry's type; an unknown one is logged and counts as none.</summary>
    public static AdConfig.AdType AdType(this AdConfig.AdEntry entry)
    {
        if (Enum.TryParse<AdConfig.AdType>(entry.Type, out var type) && Enum.IsDefined(type))
        {
            return type;
        }

        LogMessage(eLevel.ERROR, $"Unknown ad type \"{entry.Type}\" at location {entry.Location}");
        return AdConfig.AdType.None;
    }

    public static double TruncateDouble(this double value) => Math.Truncate(value);
}
