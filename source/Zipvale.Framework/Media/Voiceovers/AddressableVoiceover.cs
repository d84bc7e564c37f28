using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A line whose clip is loaded by its address when it is about to play, and released afterwards.</summary>
public sealed class AddressableVoiceover : VoiceoverResource
{
    private AudioClip? _clip;

    /// <summary>The player's locale and the one that overrode it when the clip was loaded.</summary>
    private (Locale? Current, string? Override) _locales;

    /// <summary>Finds a line's address in the first of these locales that has it, else in the common folder.</summary>
    public static bool TryGetClipKey(string name, IEnumerable<Locale?> locales, out string key)
    {
        ArgumentNullException.ThrowIfNull(name);
        ArgumentNullException.ThrowIfNull(locales);
        foreach (var locale in locales)
        {
            key = $"{AudioManager.VOPath}{locale?.ID}/{name}";
            if (locale is not null && IsValidKey(key))
            {
                return true;
            }
        }

        key = AudioManager.VOPath + name;
        return IsValidKey(key);
    }

    public static bool IsValidKey(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        return Resources.Exists(key);
    }

    /// <summary>A voice-over whose clip is loaded does not equal one whose clip is not.</summary>
    public override bool IsSameAs(VoiceoverResource? other) =>
        other is AddressableVoiceover voiceover && base.IsSameAs(other) && voiceover._clip == _clip;

    public override void OnEnded()
    {
        base.OnEnded();
        Release();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Release();
    }

    protected override AudioClip? GetClip()
    {
        CoreServices.TryGet<ILocalizationService>(out var localization);
        var locales = (localization?.Locale, LocaleOverride);
        if (locales != _locales)
        {
            Release();
            _locales = locales;
        }

        if (_clip == null && TryGetClipKey(Name, GetLocales(localization), out var key))
        {
            _clip = Resources.Load<AudioClip>(key);
        }

        return _clip;
    }

    private IReadOnlyList<Locale?> GetLocales(ILocalizationService? localization) =>
        !string.IsNullOrEmpty(LocaleOverride) ? new Locale?[] { Locale.Parse(LocaleOverride) }
        : localization?.Locale is { } locale ? localization.GetFallbacks(locale)
        : [];

    private void Release()
    {
        if (_clip != null)
        {
            Resources.Unload(_clip);
            _clip = null;
        }
    }
}
