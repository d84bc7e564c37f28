using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Finds clips, those of the player's language first.</summary>
public sealed partial class AudioManager
{
    public const string VOPath = "Audio/VO/";

    /// <summary>Whether spoken lines are looked up in the folder of the player's language first.</summary>
    public bool UseLocalizedVO { get; set; }

    /// <summary>Whether spoken lines are loaded by address, and released when they end.</summary>
    public bool UseAddressableVO { get; set; }

    public void Initialize() => UseLocalizedVO = true;

    /// <summary>The current locale and its fallbacks, nearest first; empty while no language is set.</summary>
    public static List<string> GetFallbackLocaleIdentifiers() =>
        CoreServices.TryGet<ILocalizationService>(out var localization) && localization.Locale is { } locale
            ? [.. localization.GetFallbacks(locale).Select(static fallback => fallback.ID)]
            : [];

    /// <summary>
    /// Returns the resource of the nearest locale that has one; "{0}" in the path is replaced by the locale.
    /// </summary>
    public static T? LoadLocalizedResource<T>(string pathFormat)
        where T : EngineObject
    {
        ArgumentNullException.ThrowIfNull(pathFormat);
        foreach (var path in LocalizedPaths(pathFormat))
        {
            if (Resources.Load<T>(path) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>Like <see cref="LoadLocalizedResource{T}"/>, but loads a spoken line by its address.</summary>
    public static AddressableAudio LoadLocalizedAddressableVO(string pathFormat)
    {
        ArgumentNullException.ThrowIfNull(pathFormat);
        var line = new AddressableAudio();
        _ = LocalizedPaths(pathFormat).Any(line.Load);
        return line;
    }

    public static AudioClip? FindVO(string path, bool isLocalized) => FindLocalized(VOPath, path, isLocalized);

    public static AddressableAudio FindAddressableVO(string path, bool isLocalized)
    {
        var line = isLocalized ? LoadLocalizedAddressableVO($"{VOPath}{{0}}/{path}") : new AddressableAudio();
        if (line.Audio == null && (isLocalized || !line.Load(VOPath + path)))
        {
            line.Load(path);
        }

        return line;
    }

    public static AudioClip? LoadSFXClip(string path, bool isLocalized) => FindLocalized(SFXPath, path, isLocalized);

    private static AudioClip? FindLocalized(string folder, string path, bool isLocalized) =>
        (isLocalized ? LoadLocalizedResource<AudioClip>($"{folder}{{0}}/{path}") : null).OrNull()
        ?? FindClip(path, folder);

    private static IEnumerable<string> LocalizedPaths(string pathFormat) =>
        GetFallbackLocaleIdentifiers()
            .Where(static id => id.Length > 0)
            .Select(id => pathFormat.Replace("{0}", id, StringComparison.Ordinal));
}
