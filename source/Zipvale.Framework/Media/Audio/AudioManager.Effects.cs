using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Short effects, the clicks of the menus, and single spoken lines.</summary>
public sealed partial class AudioManager
{
    public const string SFXPath = "Audio/SFX/";

    private const string DelayedSFXRoutine = "PlaySFXWithDelay";

    private float _sfxVolume = 1;
    private float _voSFXVolume = 1;
    private AddressableAudio? _addressableVO;
    private StoppableRoutine? _voRoutine;
    private bool _isReportingVOSFX;

    /// <summary>
    /// Raised by every <see cref="StopVOSFX()"/>, even if no line was playing, and so before each new line. A line that
    /// ends by itself raises it only if it was loaded by address. A handler may play the next line, which does not
    /// raise it again.
    /// </summary>
    public event Action? VOSFXComplete;

    /// <summary>The sources for effects, added as needed, up to <see cref="MaxSFXAudioSorce"/>.</summary>
    public List<AudioSource> SFXSourceList { get; } = [];

    /// <summary>The index of the source that was used last; -1 before the first effect.</summary>
    public int CurrentSFXSource { get; private set; } = -1;

    public static int MaxSFXAudioSorce => 10;

    /// <summary>
    /// The default volume of effects that are played by clip. For those played by path, it is always 1.
    /// </summary>
    public float SFXVolume
    {
        get => _sfxVolume;
        set => _sfxVolume = value is >= 0 and <= 1 ? value : _sfxVolume;
    }

    /// <summary>The volume of spoken lines that start from now on.</summary>
    public float VOSFXVolume
    {
        get => _voSFXVolume;
        set => _voSFXVolume = Math.Clamp(value, 0, 1);
    }

    /// <summary>Returns the clip at that path in the folder of the effects, or else at the path itself.</summary>
    public static AudioClip? FindSFX(string path) => FindClip(path, SFXPath);

    public void PlaySFX(AudioClip? clip) => PlaySFX(clip, 0);

    public void PlaySFX(AudioClip? clip, float delay) => PlaySFX(clip, delay, SFXVolume);

    /// <summary>
    /// Plays an effect after some seconds. Only one effect can be pending at a time: a later one replaces it.
    /// </summary>
    public void PlaySFX(AudioClip? clip, float delay, float volume)
    {
        if (clip == null || IsPausedSFX)
        {
            return;
        }

        if (delay <= 0)
        {
            PlaySFXOnSource(clip, volume);
            return;
        }

        StopRoutines(DelayedSFXRoutine);
        StartRoutine(DelayedSFXRoutine, PlaySFXWithDelay(clip, delay, volume));
    }

    public void PlaySFX(string path, bool localized = false, float delay = 0, float volume = 1)
    {
        if (!IsPausedSFX)
        {
            PlaySFX(LoadSFXClip(path, localized), delay, volume);
        }
    }

    public void PlaySFXAtVolume(AudioClip? clip, float volume) => PlaySFX(clip, 0, volume);

    public void PlayRandomSFX(AudioClip[] clips)
    {
        if (clips.Length > 0)
        {
            PlaySFX(Dice.Pick(clips));
        }
    }

    public void PlayRandomSFX(string[] paths, bool localized, float delay)
    {
        if (paths.Length > 0)
        {
            PlaySFX(Dice.Pick(paths), localized, delay);
        }
    }

    public bool IsSFXPlaying(AudioClip? clip)
    {
        foreach (var source in SFXSourceList)
        {
            if (clip != null && source.Clip == clip && source.IsPlaying)
            {
                return true;
            }
        }

        return false;
    }

    public void StopSFX(AudioClip? clip)
    {
        foreach (var source in SFXSourceList)
        {
            if (clip != null && source.Clip == clip)
            {
                source.Stop();
            }
        }
    }

    public void StopSFX()
    {
        foreach (var source in SFXSourceList)
        {
            source.Stop();
        }
    }

    public AudioSource? GetCurrentSFXSource() =>
        CurrentSFXSource >= 0 && CurrentSFXSource < SFXSourceList.Count ? SFXSourceList[CurrentSFXSource] : null;

    /// <summary>Returns whether the source is playing or paused.</summary>
    public static bool IsSourcePlaying(AudioSource? source) => source != null && (source.IsPlaying || source.IsPaused);

    /// <summary>Plays a sound of the menus, which is heard whatever is paused.</summary>
    public void PlayUISFX(AudioClip? clip, bool playOneShot)
    {
        if (clip == null)
        {
            return;
        }

        UISFXSource.Stop();
        // A menu may have opened without the focus, and then ignore its return.
        UISFXGroup.SetPaused(false, by: typeof(Application));
        UISFXSource.Clip = clip;
        if (playOneShot)
        {
            UISFXSource.PlayOnce();
        }
        else
        {
            UISFXSource.Play();
        }
    }

    public void PlayUISFX(string path) => PlayUISFX(FindSFX(path), true);

    public bool IsUISFXPlaying() => UISFXSource.IsPlaying;

    public void StopUISFX() => Silence(UISFXSource);

    public void PlayVOSFX(string path)
    {
        if (IsVOSFXPaused || !IsVOEnabled)
        {
            return;
        }

        if (UseAddressableVO)
        {
            PlayVOSFX(FindAddressableVO(path, UseLocalizedVO));
        }
        else
        {
            PlayVOSFX(FindVO(path, UseLocalizedVO));
        }
    }

    public void PlayVOSFX(AudioClip? clip) => PlayVOSFX(clip, 1);

    /// <summary>Plays a spoken line, and stops the previous one.</summary>
    public void PlayVOSFX(AudioClip? clip, float aPercentVolumeAdjustment)
    {
        if (clip != null && !IsVOSFXPaused && IsVOEnabled)
        {
            StopVOSFX();
            // A handler of the event may have started another line.
            SilenceVOSFX();
            VOSFXSource.Clip = clip;
            VOSFXSource.Volume = VOSFXVolume * aPercentVolumeAdjustment;
            VOSFXSource.Play();
        }
    }

    /// <summary>Plays a spoken line, and releases its clip at the end.</summary>
    public void PlayVOSFX(AddressableAudio addressable)
    {
        if (addressable.Audio != null && !IsVOSFXPaused && IsVOEnabled)
        {
            PlayVOSFX(addressable.Audio);
            _addressableVO = addressable;
            _voRoutine = this.StartStoppableRoutine(UpdateVOSFX(addressable), true);
        }
    }

    public void StopVOSFX(bool fadeOut) => StopVOSFX();

    public void StopVOSFX()
    {
        SilenceVOSFX();
        if (!_isReportingVOSFX)
        {
            _isReportingVOSFX = true;
            Listeners.Notify(VOSFXComplete);
            _isReportingVOSFX = false;
        }
    }

    public bool IsVOSFXPlaying() => VOSFXSource.IsPlaying;

    private void SilenceVOSFX()
    {
        VOSFXSource.OrNull()?.Stop();
        _addressableVO?.Unload();
        _addressableVO = null;
        _voRoutine?.Stop();
        _voRoutine = null;
        if (VOSFXSource != null)
        {
            VOSFXSource.Clip = null;
        }
    }

    private IEnumerator PlaySFXWithDelay(AudioClip clip, float delay, float volume)
    {
        yield return new WaitForSeconds(delay);
        PlaySFXOnSource(clip, volume);
    }

    private void PlaySFXOnSource(AudioClip clip, float volume)
    {
        // Reuse the last source if it is free, else take the next one even if it is playing: that cuts off the oldest
        // sound.
        var place = CurrentSFXSource;
        if (place < 0 || place >= SFXSourceList.Count || IsSourcePlaying(SFXSourceList[place]))
        {
            place = (place + 1) % MaxSFXAudioSorce;
        }

        while (place >= SFXSourceList.Count)
        {
            SFXSourceList.Add(AddSource(SFXVolume));
        }

        CurrentSFXSource = place;
        var source = SFXSourceList[place];
        source.Stop();
        source.Clip = clip;
        source.Pitch = 1;
        source.Volume = IsSFXMuted ? 0 : volume;
        source.Play();
    }

    private IEnumerator UpdateVOSFX(AddressableAudio line)
    {
        while (line.CurrentTime < line.Duration && IsSourcePlaying(VOSFXSource))
        {
            if (VOSFXSource.IsPlaying)
            {
                line.CurrentTime += Time.DeltaTime;
            }

            yield return null;
        }

        StopVOSFX();
    }
}
