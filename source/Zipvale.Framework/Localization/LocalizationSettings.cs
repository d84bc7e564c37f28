namespace Zipvale.Framework;

public sealed class LocalizationSettings : ModuleSettings
{
    /// <summary>
    /// Fonts for languages that the usual fonts do not support. If a locale has several, the last one is used.
    /// </summary>
    internal List<LocalizedFont> Fonts = [];
}
