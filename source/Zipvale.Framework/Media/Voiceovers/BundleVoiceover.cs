using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A line from the file that holds all lines of a language: among the game's data, where it can arrive later, or among
/// the files of the program.
/// </summary>
public sealed class BundleVoiceover : VoiceoverResource
{
    /// <summary>The folder of files for this kind of device.</summary>
    /// <summary>The one file that is open for all of them, and the locale for which it was chosen.</summary>
    private static AssetBundle? s_bundle;
    private static string? s_locale;

    internal string _clipName = "";

    private AudioClip? _clip;

    /// <summary>The name of the clip in the file: that of the asset, unless it was set.</summary>
    public string ClipName
    {
        get => _clipName.Length > 0 ? _clipName : Name;
        set => _clipName = value;
    }

    public static string? GetActiveLocaleID() => CoreServices.Get<ILocalizationService>()?.Locale?.ID;

    public static List<string> GetFallbackLocaleIdentifiers() => AudioManager.GetFallbackLocaleIdentifiers();

    /// <summary>Null while there are none in the framework's settings.</summary>
    public static BundleSettings? GetSettings() =>
        FrameworkSettings.Instance.OrNull()?.Get<VoiceoversSettings>().OrNull()?.BundleSettings;

    /// <summary>The file of the first language that has one; null when none has.</summary>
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
