using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A line from the bundle that contains all lines of a language. The bundle is either in the game's data folder, where
/// it can be added later, or among the files of the program. It needs a <see cref="VoiceoversSettings"/> in the
/// framework's settings; Zipvale has none.
/// </summary>
public sealed class BundleVoiceover : VoiceoverResource
{
    /// <summary>The open file, which all lines share, and the locale for which it was chosen.</summary>
    private static AssetBundle? s_bundle;
    private static string? s_locale;

    internal string _clipName = "";

    private AudioClip? _clip;

    /// <summary>The name of the clip in the file; by default the name of the asset.</summary>
    public string ClipName
    {
        get => _clipName.Length > 0 ? _clipName : Name;
        set => _clipName = value;
    }

    public static string? GetActiveLocaleID() => CoreServices.Get<ILocalizationService>()?.Locale?.ID;

    public static List<string> GetFallbackLocaleIdentifiers() => AudioManager.GetFallbackLocaleIdentifiers();

    /// <summary>Returns null when the framework's settings contain none.</summary>
    public static BundleSettings? GetSettings() =>
        FrameworkSettings.Instance.OrNull()?.Get<VoiceoversSettings>().OrNull()?.BundleSettings;

    /// <summary>Returns the file of the player's language or of its nearest fallback that has one, or null.</summary>
    public static string? GetBundlePath(BundleSettings settings)
    {
        ArgumentNullException.ThrowIfNull(settings);
        var ending = settings.FileExtension.Length > 0 ? "." + settings.FileExtension : "";
        return GetFallbackLocaleIdentifiers()
            .Where(static id => id.Length > 0)
            .SelectMany(
                static _ => (string[])[Application.DataFolder, .. Resources.Folders],
                (id, root) =>
                    Path.Combine(
                        root,
                        settings.RelativePath,
                        PlatformDirectoryResolver.GetPlatformName(Device.Platform),
                        $"{settings.BaseFileName}.{id.ToLowerInvariant()}{ending}"
                    )
            )
            .FirstOrDefault(File.Exists);
    }

    /// <summary>Converts the locale id of an older version.</summary>
    public static string? ConvertLegacyLocaleID(string? id) =>
        id?.ToUpperInvariant() switch
        {
            null => null,
            "ES_LA" => "es-419",
            "PT_BR" => "pt",
            _ => id.Replace('_', '-').ToLowerInvariant(),
        };

    public override void OnEnded()
    {
        base.OnEnded();
        if (_clip != null)
        {
            Resources.Unload(_clip);
            _clip = null;
        }
    }

    protected override AudioClip? GetClip()
    {
        if (GetActiveLocaleID() is var locale && locale != s_locale)
        {
            DestroyNow(s_bundle);
            (s_bundle, s_locale) = (null, locale);
        }

        if (s_bundle == null && GetSettings() is { } settings && GetBundlePath(settings) is { } path)
        {
            s_bundle = AssetBundle.Open(path);
        }

        if (_clip == null && s_bundle != null)
        {
            _clip = s_bundle.Load<AudioClip>(ClipName);
        }

        return _clip;
    }
}
