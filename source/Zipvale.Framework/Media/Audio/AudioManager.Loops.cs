using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Effects that loop until they are stopped, each under a tag.</summary>
public sealed partial class AudioManager
{
    private readonly Dictionary<string, StoppableRoutine> _loopingSFXRoutines = [];

    /// <summary>All loops that have not ended yet, including paused and silent ones.</summary>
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
    /// Starts a loop under a tag, or restarts the loop that already has this tag: with its old clips, and with its old
    /// volume unless it fades in. A new loop that fades in has no clip before or after the loop.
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

    /// <summary>Ends a loop with a fade-out or with its end clip, and then removes it.</summary>
    public void StopLoopingSFX(string sfxTag, bool fadeOut)
    {
        if (!LoopingSFXs.TryGetValue(sfxTag, out var effect) || _fadingSfXs.Contains(sfxTag))
        {
            return;
        }

        if (fadeOut && !IsSFXMuted)
        {
            // The loop may still be fading in.
            var volume = effect.LoopSource.OrNull()?.Volume ?? 0;
            var fade = new AudioFadeParams(sfxTag, effect.LoopSource, volume, 0, StopOnEnd: true);
            StartLoopingSFXRoutine(sfxTag, FadeOut(fade));
            return;
        }

        effect.Stop();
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

    /// <summary>Pauses one loop until <see cref="ResumeLoopingSFX"/>, even if all loops are resumed before.</summary>
    public void PauseLoopingSFX(string sfxTag) => LoopingSFXs.GetValueOrDefault(sfxTag)?.Pause();

    public void ResumeLoopingSFX(string sfxTag) => LoopingSFXs.GetValueOrDefault(sfxTag)?.Resume();

    public void PauseAllLoopingSFX() => LoopingSFXGroup.SetPaused(true, by: this);

    /// <summary>Ends the pause of <see cref="PauseAllLoopingSFX"/>, but not those of others.</summary>
    public void ResumeAllLoopingSFX()
    {
        if (IsPausedLoopingSFX && !IsSFXMuted)
        {
            foreach (var effect in LoopingSFXs.Values)
            {
                effect.RestoreVolume();
            }
        }

        LoopingSFXGroup.SetPaused(false, by: this);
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
        clip == null
            ? null
            : AddComponent<AudioSource>(source =>
                (source.Clip, source.Volume, source.Group) = (clip, volume, LoopingSFXGroup)
            );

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
            // The loop may have been restarted during a fade-out.
            if (!IsSFXMuted)
            {
                effect.RestoreVolume();
            }

            effect.Play();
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
        // The routine may have ended in its first step and removed the effect.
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

    /// <summary>Removes the routine of a fade that has ended by itself.</summary>
    private void RemoveLoopingSFXRoutine(AudioFadeParams fade)
    {
        if (fade.Tag.Length > 0)
        {
            _loopingSFXRoutines.Remove(fade.Tag);
        }
    }
}
