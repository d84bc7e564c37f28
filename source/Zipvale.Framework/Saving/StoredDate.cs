using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Reads the dates that the program has saved as text.</summary>
internal static class StoredDate
{
    private static readonly string[] s_formats = ["yyyy-MM-dd", "MM/dd/yyyy", "MM/dd/yyyy HH:mm:ss"];

    /// <summary>
    /// Null for a text that is no date. The forms that this version writes come first: the general parser takes several
    /// milliseconds of the start to build its tables.
    /// </summary>
    public static DateTime? Parse(string? text) =>
        text?.Any(char.IsAsciiDigit) == true
        && (
            DateTime.TryParseExact(text, s_formats, CultureInfo.InvariantCulture, DateTimeStyles.None, out var date)
            || DateTime.TryParse(text, CultureInfo.InvariantCulture, out date)
        )
            ? date
            : null;
}
