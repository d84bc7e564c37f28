using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Reads dates that were saved or served as text.</summary>
internal static class StoredDate
{
    /// <summary>Null for a text that is no date.</summary>
    public static DateTime? Parse(string? text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, out var date) ? date : null;
}
