namespace Zipvale.Framework;

public sealed class LocalizationSettings : ModuleSettings
{
    /// <summary>Fonts for languages that the usual ones do not serve. A later one for the same locale replaces an earlier.</summary>
    internal List<LocalizedFont> Fonts = [];
}
