using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Fades music and looping effects.</summary>
public sealed partial class AudioManager
{
    /// <summary>Tags of looping effects that are fading out.</summary>
    private readonly HashSet<string> _fadingSfXs = [];

    /// <summary>Starts the source's clip and fades it from one volume to another.</summary>
    public IEnumerator FadeIn(AudioFadeParams fade)
    {
        if (fade.Source == null || fade.Source.Clip == null)
        {
            yield break;
        }

        SetFadedVolume(fade, 0);
        if (!fade.Source.IsPlaying)
        {
            if (fade.StopOnEnd)
            {
                fade.Source.PlayOnce();
            }
            else
            {
                fade.Source.Play();
            }
        }

        for (var time = Time.DeltaTime; time < FadeTime && fade.Source != null; time += Time.DeltaTime)
        {
            SetFadedVolume(fade, time);
            yield return null;
        }

        SetFadedVolume(fade, FadeTime);
        RemoveLoopingSFXRoutine(fade);
    }

    /// <summary>Fades the source from one volume to another, and then stops or pauses it.</summary>
    public IEnumerator FadeOut(AudioFadeParams fade)
    {
        if (fade.Source == null || fade.Source.Clip == null)
        {
            yield break;
        }

        if (fade.Tag.Length > 0)
        {
            _fadingSfXs.Add(fade.Tag);
        }

        for (var time = Time.DeltaTime; time < FadeTime && fade.Source != null; time += Time.DeltaTime)
        {
            SetFadedVolume(fade, time);
            yield return null;
        }

        if (fade.Source != null)
        {
            SetFadedVolume(fade, FadeTime);
            if (!fade.StopOnEnd)
            {
                fade.Source.Pause();
            }
            else
            {
                Silence(fade.Source);
                if (fade.Tag.Length > 0)
                {
                    RemoveLoopingSFX(fade.Tag);
                }
            }
        }

        _fadingSfXs.Remove(fade.Tag);
        RemoveLoopingSFXRoutine(fade);
    }

    public IEnumerator SFXFadeIn(AudioFadeParams fade) => FadeIn(fade);

    public IEnumerator SFXFadeOut(AudioFadeParams fade) => FadeOut(fade);

    private void FadeInMusic(Fade slot, AudioFadeParams fade) => FadeMusic(slot, fade, FadeIn(fade));

    private void FadeOutMusic(Fade slot, AudioFadeParams fade) => FadeMusic(slot, fade, FadeOut(fade));

    /// <summary>Starts a fade; stops the previous fade in the slot and any other fade of the same source.</summary>
    private void FadeMusic(Fade slot, AudioFadeParams fade, IEnumerator steps)
    {
        foreach (var other in (ReadOnlySpan<Fade>)[_musicFadeIn, _musicFadeOut, _uiMusicFadeIn, _uiMusicFadeOut])
        {
            if (other == slot || other.IsRunningOn(fade.Source))
            {
                other.Stop();
            }
        }

        slot.Params = fade;
        slot.Routine = StartRoutine(steps);
    }

    /// <summary>Sets the source's volume to that of the fade after `time` seconds, or to 0 while muted.</summary>
    private void SetFadedVolume(AudioFadeParams fade, float time)
    {
        if (fade.Source != null)
        {
            var isMuted = fade.Tag.Length > 0 ? IsSFXMuted : IsMusicMuted;
            fade.Source.Volume = isMuted ? 0 : Interpolation.Lerp(fade.InitialVolume, fade.EndVolume, time / FadeTime);
        }
    }

    /// <summary>The latest fade of one kind.</summary>
    private sealed class Fade
    {
        public AudioFadeParams Params { get; set; }

        public Routine? Routine { get; set; }

        public bool IsRunning => Routine is { IsDone: false };

        public bool IsRunningOn(AudioSource? source) => IsRunning && Params.Source == source;

        public void Stop() => Routine?.Stop();
    }
}
