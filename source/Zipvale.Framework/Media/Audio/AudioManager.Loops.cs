using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Effects that loop until they are stopped, each under a tag.</summary>
public sealed partial class AudioManager
{
    private readonly Dictionary<string, StoppableRoutine> _loopingSFXRoutines = [];

    /// <summary>All that were started and are not over yet, also paused and silent ones.</summary>
    public Dictionary<string, LoopingSFX> LoopingSFXs { get; } = [];

    public void PlayLoopingSFX(string sfxTag, string path, float volume) => PlayLoopingSFX(sfxTag, path, volume, true);

    public void PlayLoopingSFX(string sfxTag, string path, float volume, bool fadeIn) =>
        PlayLoopingSFX(sfxTag, FindSFX(path), volume, fadeIn);

    public void PlayLoopingSFX(string sfxTag, AudioClip? loopClip, float volume, bool fadeIn) =>
        PlayLoopingSFX(sfxTag, null, loopClip, null, volume, fadeIn);

    public void PlayLoopingSFX(
        string sfxTag,
        string beginPath,
        string loopPath,
        string endPath,
        float volume,
        bool fadeIn
    ) => PlayLoopingSFX(sfxTag, FindSFX(beginPath), FindSFX(loopPath), FindSFX(endPath), volume, fadeIn);

    /// <summary>
    /// Starts a loop under a tag; one that is there already starts over. A loop that fades in has neither lead-in nor
    /// tail.
    /// </summary>
    public void PlayLoopingSFX(
        string sfxTag,
        AudioClip? beginClip,
        AudioClip? loopClip,
        AudioClip? endClip,
        float volume,
        bool fadeIn
    )
    {
        if (loopClip == null)
        {
            return;
        }

        if (LoopingSFXs.TryGetValue(sfxTag, out var running))
        {
            running.Kill();
            StartLoopingSFX(running, volume, fadeIn);
            Log.Warning($"Can't play the looping SFX, \"{sfxTag}\" already exists in the AudioManager.");
            return;
        }

        var heard = IsSFXMuted ? 0 : volume;
        var effect = new LoopingSFX(
            sfxTag,
            fadeIn ? null : AddLoopSource(beginClip, heard),
            AddLoopSource(loopClip, heard),
            fadeIn ? null : AddLoopSource(endClip, heard),
            volume
        );
        effect.LoopSource!.IsLooping = true;
        LoopingSFXs.Add(sfxTag, effect);
        StartLoopingSFX(effect, volume, fadeIn);
    }

    /// <summary>Ends a loop with a fade or with its tail, and then forgets it.</summary>
    public void StopLoopingSFX(string sfxTag, bool fadeOut)
    {
        if (!LoopingSFXs.TryGetValue(sfxTag, out var effect) || _fadingSfXs.Contains(sfxTag))
        {
            return;
        }

        if (fadeOut && !IsSFXMuted)
        {
            var fade = new AudioFadeParams(sfxTag, effect.LoopSource, effect.Volume, 0, StopOnEnd: true);
            StartLoopingSFXRoutine(sfxTag, FadeOut(fade));
            return;
        }

        effect.Stop();
        if (IsPausedLoopingSFX)
        {
            effect.Pause();
        }

        StartLoopingSFXRoutine(sfxTag, RemoveLoopingSFXObject(sfxTag));
    }

    /// <summary>Ends a loop at once.</summary>
    public void RemoveLoopingSFX(string sfxTag)
    {
        if (LoopingSFXs.Remove(sfxTag, out var effect))
        {
            StopLoopingSFXRoutine(sfxTag);
            effect.DestroySources();
        }
    }

    public bool IsLoopingSFXPlaying(string sfxName) => LoopingSFXs.ContainsKey(sfxName);

    public void PauseLoopingSFX(string sfxTag) => LoopingSFXs.GetValueOrDefault(sfxTag)?.Pause();

    public void ResumeLoopingSFX(string sfxTag) => LoopingSFXs.GetValueOrDefault(sfxTag)?.Resume();

    public void PauseAllLoopingSFX()
    {
        if (!IsPausedLoopingSFX)
        {
            IsPausedLoopingSFX = true;
            foreach (var effect in LoopingSFXs.Values)
            {
                effect.Pause();
            }
        }
    }

    public void ResumeAllLoopingSFX()
    {
        if (IsPausedLoopingSFX)
        {
            IsPausedLoopingSFX = false;
            foreach (var effect in LoopingSFXs.Values)
            {
                if (!IsSFXMuted)
                {
                    effect.RestoreVolume();
                }

                effect.Resume();
            }
        }
    }

    public void StopAllLoopingSFX() => RemoveAllLoopingSFX();

    /// <summary>Ends every loop at once.</summary>
    public void RemoveAllLoopingSFX()
    {
        foreach (var routine in _loopingSFXRoutines.Values)
        {
            routine.Stop();
        }

        foreach (var effect in LoopingSFXs.Values)
        {
            effect.DestroySources();
        }

        _loopingSFXRoutines.Clear();
        _fadingSfXs.Clear();
        LoopingSFXs.Clear();
    }

    private AudioSource? AddLoopSource(AudioClip? clip, float volume) =>
        clip == null ? null : AddComponent<AudioSource>(source => (source.Clip, source.Volume) = (clip, volume));

    private void StartLoopingSFX(LoopingSFX effect, float volume, bool fadeIn)
    {
        StopLoopingSFXRoutine(effect.Tag);
        if (fadeIn && !IsSFXMuted)
        {
            var fade = new AudioFadeParams(effect.Tag, effect.LoopSource, 0, volume, StopOnEnd: false);
            StartLoopingSFXRoutine(effect.Tag, FadeIn(fade));
        }
        else
        {
            // It may have been half faded out.
            if (!IsSFXMuted)
            {
                effect.RestoreVolume();
            }

            effect.Play();
        }

        if (IsPausedLoopingSFX)
        {
            // Held before its first sample, it begins when the loops go on.
            effect.Pause();
        }
    }

    private IEnumerator RemoveLoopingSFXObject(string sfxTag)
    {
        while (LoopingSFXs.TryGetValue(sfxTag, out var effect) && !effect.IsOver)
        {
            yield return null;
        }

        RemoveLoopingSFX(sfxTag);
    }

    private void StartLoopingSFXRoutine(string sfxTag, IEnumerator steps)
    {
        StopLoopingSFXRoutine(sfxTag);
        var routine = this.StartStoppableRoutine(steps, true);
        // It may have ended, and the effect with it, in its first step.
        if (LoopingSFXs.ContainsKey(sfxTag))
        {
            _loopingSFXRoutines[sfxTag] = routine;
        }
    }

    private void StopLoopingSFXRoutine(string sfxTag)
    {
        _fadingSfXs.Remove(sfxTag);
        if (_loopingSFXRoutines.Remove(sfxTag, out var routine))
        {
            routine.Stop();
        }
    }

    /// <summary>A fade that ends by itself frees the place of its tag.</summary>
    private void RemoveLoopingSFXRoutine(AudioFadeParams fade)
    {
        if (fade.Tag.Length > 0)
        {
            _loopingSFXRoutines.Remove(fade.Tag);
        }
    }
}
