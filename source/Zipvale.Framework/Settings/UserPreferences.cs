using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The player's preferences: music, effects, voices and whatever else is saved by key. Sound follows a change at once.
/// </summary>
public static class UserPreferences
{
    private const string Tag = "Settings";
    private const string AdvertisementsKey = "AdvertisementPromoKey";

    static UserPreferences()
    {
        ResetKeys();
        Application.WorldEmptied += static () =>
        {
            ResetKeys();
            (PreferenceSaved, PreferenceLoaded, PreferenceDeleted) = (null, null, null);
        };
    }

    /// <summary>Raised after a value was saved, with its key and the value.</summary>
    public static event Action<string, object>? PreferenceSaved;

    public static event Action<string, object?>? PreferenceLoaded;
    public static event Action<string>? PreferenceDeleted;

    /// <summary>
    /// The key under which this preference is saved. The settings' configuration can replace the default keys.
    /// </summary>
    public static string MusicEnabledKey { get; set; }
    public static string SoundEffectsEnabledKey { get; set; }
    public static string VoiceoversEnabledKey { get; set; }
    public static string MobileDataEnabledKey { get; set; }

    public static bool MusicEnabled
    {
        get => Load<bool>(MusicEnabledKey, true);
        set => SetMusicEnabled(value, saveState: true);
    }

    public static bool SoundEffectsEnabled
    {
        get => Load<bool>(SoundEffectsEnabledKey, true);
        set => SetSoundEffectsEnabled(value, saveState: true);
    }

    public static bool VoiceoversEnabled
    {
        get => Load<bool>(VoiceoversEnabledKey, true);
        set => SetVoiceoversEnabled(value, saveState: true);
    }

    public static bool MobileDataEnabled
    {
        get => Load<bool>(MobileDataEnabledKey, false);
        set => Save(MobileDataEnabledKey, value);
    }

    public static bool AdvertisementsEnabled
    {
        get => AreAdvertisementsEnabled();
        set => SetAdvertisementsEnabled(value);
    }

    /// <summary>
    /// Applies the saved preferences to the running game. Also called after cloud saving has replaced them.
    /// </summary>
    public static void Load()
    {
        TransferLegacySettings();
        SetAdvertisementsEnabled(AreAdvertisementsEnabled());
        SetMusicEnabled(MusicEnabled, saveState: false);
        SetSoundEffectsEnabled(SoundEffectsEnabled, saveState: false);
        SetVoiceoversEnabled(VoiceoversEnabled, saveState: false);
    }

    /// <summary>
    /// Loads a bool, float, int or string. If it was never saved and there is no default, returns false, 0 or null.
    /// </summary>
    public static T? Load<T>(string? key, object? defaultValue = null)
    {
        var result = defaultValue switch
        {
            T value => value,
            // The compiler cannot convert the number in Load<float>(key, 1).
            int or double when typeof(T) == typeof(float) => (T)(object)Convert.ToSingle(defaultValue),
            _ => default,
        };
        var store = SaveManager.Instance;
        if (typeof(T) == typeof(bool))
        {
            result = (T)(object)store.Load(key!, result is true);
        }
        else if (typeof(T) == typeof(float))
        {
            result = (T)(object)store.Load(key!, result is float number ? number : 0);
        }
        else if (typeof(T) == typeof(int))
        {
            result = (T)(object)store.Load(key!, result is int number ? number : 0);
        }
        else if (typeof(T) == typeof(string))
        {
            result = (T?)(object?)store.Load(key!, (result as string)!);
        }
        else
        {
            Zazoriv.LogErrorFormat(Tag, "Unable to load object of type \"{0}\".", typeof(T).Name);
        }

        // Without a listener, reading a number or a bool allocates nothing.
        if (PreferenceLoaded is { } listeners)
        {
            Listeners.Notify(listeners, key!, result);
        }

        return result;
    }

    /// <summary>Saves a bool, float, int or string.</summary>
    public static void Save(string? key, object? value)
    {
        if (string.IsNullOrEmpty(key))
        {
            Zazoriv.LogError(Tag, "Key is null or empty.");
            return;
        }

        switch (value)
        {
            case null:
                Zazoriv.LogErrorFormat(Tag, "Value for key \"{0}\" is null.", key);
                return;
            case bool flag:
                SaveManager.Instance.Save(key, flag);
                break;
            case float number:
                SaveManager.Instance.Save(key, number);
                break;
            case int number:
                SaveManager.Instance.Save(key, number);
                break;
            case string text:
                SaveManager.Instance.Save(key, text);
                break;
            default:
                Zazoriv.LogErrorFormat(Tag, "Unable to save object of type \"{0}\".", value.GetType().Name);
                return;
        }

        Listeners.Notify(PreferenceSaved, key, value);
    }

    public static void Delete(string key)
    {
        SaveManager.Instance.Remove(key);
        Listeners.Notify(PreferenceDeleted, key);
    }

    public static void SetMusicEnabled(bool isEnabled, bool saveState)
    {
        // Applied before it is saved, because a listener may change it back.
        AudioManager.Instance.MuteMusic(!isEnabled);
        SaveIf(saveState, MusicEnabledKey, isEnabled);
    }

    public static void SetSoundEffectsEnabled(bool isEnabled, bool saveState)
    {
        AudioManager.Instance.MuteSFX(!isEnabled);
        SaveIf(saveState, SoundEffectsEnabledKey, isEnabled);
    }

    public static void SetVoiceoversEnabled(bool isEnabled, bool saveState)
    {
        AudioManager.Instance.EnableVO(isEnabled);
        VoiceoverManager.Instance.IsEnabled = isEnabled;
        SaveIf(saveState, VoiceoversEnabledKey, isEnabled);
    }

    public static bool AreAdvertisementsEnabled() => Load<bool>(AdvertisementsKey, true);

    public static void SetAdvertisementsEnabled(bool isEnabled)
    {
        AdvertisementHelper.AreAdvertisementsEnabled = isEnabled;
        Save(AdvertisementsKey, isEnabled);
    }

    /// <summary>
    /// Moves what earlier versions saved under other keys to the current keys, and overwrites the values there.
    /// </summary>
    public static void TransferLegacySettings()
    {
        TransferValue<bool>("isCellDataEnabled", MobileDataEnabledKey, false);
        TransferValue<bool>("isMusicOn", MusicEnabledKey, true);
        TransferValue<bool>("isSFXOn", SoundEffectsEnabledKey, true);
        TransferValue<bool>("isVOSFXOn", VoiceoversEnabledKey, true);
    }

    public static void TransferValue<T>(string fromKey, string? toKey, object? defaultValue)
    {
        if (Preferences.Has(fromKey) && !string.IsNullOrEmpty(toKey))
        {
            Save(toKey, Load<T>(fromKey, defaultValue));
            Delete(fromKey);
        }
    }

    [MemberNotNull(
        nameof(MusicEnabledKey),
        nameof(SoundEffectsEnabledKey),
        nameof(VoiceoversEnabledKey),
        nameof(MobileDataEnabledKey)
    )]
    private static void ResetKeys()
    {
        MusicEnabledKey = "MusicEnabled";
        SoundEffectsEnabledKey = "SoundEffectsEnabled";
        VoiceoversEnabledKey = "VoiceoversEnabled";
        MobileDataEnabledKey = "MobileDataEnabled";
    }

    private static void SaveIf(bool saveState, string? key, bool isEnabled)
    {
        if (saveState)
        {
            Save(key, isEnabled);
        }
    }
}
