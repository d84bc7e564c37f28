using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// One line, found by its name in the folder of the player's language, else next to the folders of languages.
/// </summary>
public sealed class Voiceover : VoiceoverResource
{
    internal string _clipName = "";
    internal bool _isLocalized = true;

    /// <summary>Used for every language, if it is set.</summary>
    internal AudioClip? _clip;

    /// <summary>
    /// The clip of the last play. It is looked up again for every play, because the language may have changed.
    /// </summary>
    private AudioClip? _found;

    /// <summary>The name of the clip's file; by default the name of the asset.</summary>
    public string ClipName
    {
        get => _clipName.Length > 0 ? _clipName : Name;
        set => _clipName = value;
    }

    public bool IsLocalized => _isLocalized;

    public void SetClip(AudioClip? clip)
    {
        _clip = clip;
        if (clip != null)
        {
            ClipName = clip.Name;
        }
    }

    /// <summary>
    /// The clip in the player's language, or else in the nearest fallback that has one; null if the line is not
    /// localized.
    /// </summary>
    public AudioClip? GetLocalizedClip(string name) =>
        IsLocalized ? AudioManager.LoadLocalizedResource<AudioClip>($"{AudioManager.VOPath}{{0}}/{name}") : null;

    /// <summary>The clip in just that language, or null.</summary>
    public AudioClip? GetLocalizedClip(string name, string localeId) =>
        IsLocalized ? Resources.Load<AudioClip>($"{AudioManager.VOPath}{localeId}/{name}") : null;

    public override bool IsSameAs(VoiceoverResource? other) =>
        other is Voiceover voiceover && base.IsSameAs(other) && voiceover.IsLocalized == IsLocalized;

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
        if (_clip != null)
        {
            return _clip;
        }

        try
        {
            var chosen = string.IsNullOrEmpty(LocaleOverride) ? null : GetLocalizedClip(ClipName, LocaleOverride);
            _found =
                chosen.OrNull()
                ?? GetLocalizedClip(ClipName).OrNull()
                ?? Resources.Load<AudioClip>(AudioManager.VOPath + ClipName);
        }
        catch (Exception exception)
        {
            Zazoriv.LogError($"Exception encountered: {exception.Message}.\nStack Trace:\n{exception.StackTrace}");
        }

        return _found;
    }

    /// <summary>Unloads the clip after each play: there are many lines, and each is seldom heard.</summary>
    private void Release()
    {
        if (_found != null)
        {
            Resources.Unload(_found);
            _found = null;
        }
    }
}
