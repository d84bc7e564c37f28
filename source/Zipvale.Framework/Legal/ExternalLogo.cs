namespace Zipvale.Framework;

/// <summary>Whether the rating board's logo shows, and where a tap on it leads.</summary>
public readonly record struct ExternalLogo(bool Show, bool CanTap, string Url, bool UseAgeGate)
{
    /// <summary>Reads the logo from the text of a JSON object; returns null for any other text.</summary>
    public static ExternalLogo? Parse(string? json) =>
        json.DecodeOrNull() is Hashtable table
            ? new(
                table.GetValue(nameof(Show), false),
                table.GetValue(nameof(CanTap), false),
                table[nameof(Url)] as string ?? "",
                table.GetValue(nameof(UseAgeGate), false)
            )
            : null;
}
