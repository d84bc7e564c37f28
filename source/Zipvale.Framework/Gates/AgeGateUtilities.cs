namespace Zipvale.Framework;

/// <summary>The text look-up of the gates.</summary>
public static class AgeGateUtilities
{
    /// <summary>Returns the text for a key, which is first converted to upper case.</summary>
    public static string? GetLocalizedText(string key, string? defaultValue) =>
        TUIText.GetLocalizedText(key.ToUpperInvariant(), defaultValue);

    /// <summary>Returns the key itself if there is no text for it.</summary>
    public static string GetLocalizedText(string key) => GetLocalizedText(key, key) ?? key;
}
