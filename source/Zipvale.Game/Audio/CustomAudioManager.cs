using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Small additions to the framework's audio manager. Most find a sound by the name of its clip.</summary>
public sealed class CustomAudioManager : SingletonComponent<CustomAudioManager>
{
    private static AudioManager Audio => AudioManager.Instance;

    public AudioSource GetMusicAudioSource1 => Audio.MusicSource1;

    public AudioSource GetMusicAudioSource2 => Audio.MusicSource2;

    public AudioClip? GetSFXClip(string path) => AudioManager.FindSFX(path);

    public AudioClip? GetMusicClip(string path) => AudioManager.FindMusic(path);

    /// <summary>Plays an effect unless it is already playing.</summary>
    public void TryPlaySFX(string sfxName)
    {
        if (!IsPlaying(sfxName))
        {
            Audio.PlaySFX(sfxName);
        }
    }

    public void StopSFX(string sfxName)
    {
        foreach (var source in Audio.SFXSourceList)
        {
            if (AudioManager.IsSourcePlaying(source) && source.Clip!.Name == sfxName)
            {
                source.Stop();
            }
        }
    }

    public void PlayDelayedSfx(string path, float delay) => Audio.PlaySFX(GetSFXClip(path), delay);

    /// <summary>Plays a piece of music once, without stopping the current music.</summary>
    public void PlayMusicAsSfx(string clipName, bool singleInstance)
    {
        var clip = GetMusicClip(clipName);
        if (clip != null && !(singleInstance && IsPlaying(clip.Name)))
        {
            Audio.PlaySFX(clip);
        }
    }

    public void ChangeLoopingSFXVolume(string tag, float volume)
    {
        if (Audio.LoopingSFXs.TryGetValue(tag, out var effect))
        {
            effect.Volume = volume;
            if (!Audio.IsSFXMuted)
            {
                effect.RestoreVolume();
            }
        }
    }

    /// <summary>Returns -1 when no sound has that tag.</summary>
    public float GetLoopingSFXVolume(string tag) =>
        Audio.LoopingSFXs.TryGetValue(tag, out var effect)
            ? SourcesOf(effect).FirstOrDefault(static source => source.Clip != null).OrNull()?.Volume ?? -1
            : -1;

    public bool IsLoopingSFXPlaying(LoopingSFX effect) => SourcesOf(effect).Any(static source => source.IsPlaying);

    public bool IsLoopingSFXPaused(LoopingSFX effect) => SourcesOf(effect).Any(static source => source.IsPaused);

    private static bool IsPlaying(string clipName) =>
        Audio.SFXSourceList.Exists(source => source.IsPlaying && source.Clip!.Name == clipName);

    private static IEnumerable<AudioSource> SourcesOf(LoopingSFX effect) =>
        ((AudioSource?[])[effect.BeginSource, effect.LoopSource, effect.EndSource])
            .Where(static source => source != null)
            .Select(static source => source!);

    /// <summary>A sound with a start, a loop and an end clip, under a tag of its own.</summary>
    public sealed record LoopingSFXHelper(string StartSFXName, string LoopingSFXName, string EndSFXName, string TagName)
    {
        public void PlayLoopingSFX(bool stopExisting)
        {
            if (stopExisting)
            {
                StopLoopingSFX();
            }

            Audio.PlayLoopingSFX(TagName, StartSFXName, LoopingSFXName, EndSFXName, 1, fadeIn: true);
        }

        public void StopLoopingSFX() => Audio.StopLoopingSFX(TagName, fadeOut: false);
    }
}
