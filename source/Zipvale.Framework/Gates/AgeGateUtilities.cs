namespace Zipvale.Framework;

/// <summary>The text look-up of the gates.</summary>
public static class AgeGateUtilities
{
    /// <summary>The key is converted to upper case.</summary>
    public static string? GetLocalizedText(string key, string? defaultValue) =>
        TUIText.GetLocalizedText(key.ToUpperInvariant(), defaultValue);

    /// <summary>The key itself where there is no text.</summary>
    public static string GetLocalizedText(string key) => GetLocalizedText(key, key) ?? key;
}
