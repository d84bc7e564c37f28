using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A sound that loops until it is stopped, with an optional clip before the loop and another after it.
/// </summary>
public sealed class LoopingSFX(
    string tag,
    AudioSource? beginSource,
    AudioSource? loopSource,
    AudioSource? endSource,
    float volume
)
{
    public string Tag { get; } = tag;

    public AudioSource? BeginSource { get; set; } = beginSource;

    public AudioSource? LoopSource { get; set; } = loopSource;

    public AudioSource? EndSource { get; set; } = endSource;

    /// <summary>The volume that <see cref="RestoreVolume"/> restores.</summary>
    public float Volume { get; set; } = volume;

    /// <summary>Whether no source is playing, waiting or paused.</summary>
    internal bool IsOver => IsSilent(BeginSource) && IsSilent(LoopSource) && IsSilent(EndSource);

    public void Play()
    {
        if (BeginSource == null || BeginSource.Clip == null)
        {
            LoopSource.OrNull()?.Play();
        }
        else if (!BeginSource.IsPlaying && (LoopSource == null || !LoopSource.IsPlaying))
        {
            BeginSource.Play();
            LoopSource.OrNull()?.PlayDelayed(BeginSource.Clip.Length);
        }
    }

    /// <summary>Ends the loop, even if it is paused, and plays the clip that follows it.</summary>
    public void Stop()
    {
        BeginSource.OrNull()?.Stop();
        LoopSource.OrNull()?.Stop();
        if (EndSource != null && !EndSource.IsPlaying)
        {
            EndSource.Play();
        }
    }

    /// <summary>Pauses only this loop, until <see cref="Resume"/>.</summary>
    public void Pause() => SetPaused(true);

    /// <summary>Resumes where it was paused; a loop that was still waiting for the lead-in keeps waiting.</summary>
    public void Resume() => SetPaused(false);

    internal void SetPaused(bool isPaused)
    {
        BeginSource.OrNull()?.SetPaused(isPaused);
        LoopSource.OrNull()?.SetPaused(isPaused);
        EndSource.OrNull()?.SetPaused(isPaused);
    }

    public void Mute() => SetVolume(0);

    public void RestoreVolume() => SetVolume(Volume);

    /// <summary>Silences everything at once.</summary>
    public void Kill()
    {
        BeginSource.OrNull()?.Stop();
        LoopSource.OrNull()?.Stop();
        EndSource.OrNull()?.Stop();
    }

    internal void DestroySources()
    {
        Kill();
        EngineObject.Destroy(BeginSource);
        EngineObject.Destroy(LoopSource);
        EngineObject.Destroy(EndSource);
    }

    private static bool IsSilent(AudioSource? source) => source == null || !source.IsPlaying && !source.IsPaused;

    private void SetVolume(float volume)
    {
        foreach (var source in (ReadOnlySpan<AudioSource?>)[BeginSource, LoopSource, EndSource])
        {
            if (source != null)
            {
                source.Volume = volume;
            }
        }
    }
}
