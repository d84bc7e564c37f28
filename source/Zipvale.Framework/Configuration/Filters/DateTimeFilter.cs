using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Matches the period between two times in UTC, by the device's clock.</summary>
public sealed class DateTimeFilter : ConfigurationFilter
{
    private const string Format = "MM/dd/yyyy HH:mm:ss";

    protected override bool AreRequirementsMet(Hashtable content)
    {
        var now = Time.UtcNow;
        return Read(content, "StartTime", now) <= now && now <= Read(content, "EndTime", now);
    }

    private static DateTime Read(Hashtable content, string key, DateTime now)
    {
        if (!content.ContainsKey(key))
        {
            return now;
        }

        var text = content.GetValue<string?>(key, null);
        if (DateTime.TryParseExact(text, Format, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time))
        {
            return time;
        }

        Zazoriv.LogWarningFormat(
            nameof(DateTimeFilter),
            "Unable to parse a date time to the format '{0}'. The parse was attempted on '{1}'. Returning UTC Time instead of config filter value.",
            Format,
            text
        );
        return now;
    }
}
