using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Functions that affect many sounds at once: muting, pauses, lost focus, ducking of the music.
/// </summary>
public sealed partial class AudioManager
{
    private const string DuckRoutine = "DuckMusicRoutine";

    private bool _isMusicMuted;
    private bool _isSFXMuted;
    private bool _isVOEnabled = true;

    /// <summary>
    /// Who pauses effects. Their sources are not in this group, because delayed effects are heard during a pause.
    /// </summary>
    private readonly SoundGroup _sfxPauses = new();

    private Action<bool>? _onMusicStatusChanged;
    private Action<bool>? _onSFXStatusChanged;
    private DuckMusicParams _ducking;
    private bool _isDucking;

    /// <summary>Raised after the window gained or lost the focus and the sounds were resumed or paused.</summary>
    public event Action<bool>? ApplicationFocusChanged;

    /// <summary>
    /// Raised when music is muted or unmuted. A handler that is added several times is called only once.
    /// </summary>
    public event Action<bool>? OnMusicStatusChanged
    {
        add => _onMusicStatusChanged = _onMusicStatusChanged - value + value;
        remove => _onMusicStatusChanged -= value;
    }

    /// <summary>
    /// Raised when effects are muted or unmuted. A handler that is added several times is called only once.
    /// </summary>
    public event Action<bool>? OnSFXStatusChanged
    {
        add => _onSFXStatusChanged = _onSFXStatusChanged - value + value;
        remove => _onSFXStatusChanged -= value;
    }

    /// <summary>Setting it takes effect at once, but raises no event: see <see cref="MuteMusic"/>.</summary>
    public bool IsMusicMuted
    {
        get => _isMusicMuted;
        set
        {
            if (_isMusicMuted != value)
            {
                _isMusicMuted = value;
                var volume = value ? 0 : CurrentMusicVolume;
                MusicSource1.Volume = volume;
                MusicSource2.Volume = volume;
                UIMusicSource.Volume = volume;
            }
        }
    }

    /// <summary>Setting it takes effect at once, but raises no event: see <see cref="MuteSFX"/>.</summary>
    public bool IsSFXMuted
    {
        get => _isSFXMuted;
        set
        {
            if (_isSFXMuted != value)
            {
                _isSFXMuted = value;
                VOSFXSource.Volume = value ? 0 : VOSFXVolume;
                UISFXSource.Volume = value ? 0 : 1;
                SFXSourceList.ForEach(source => source.Volume = value ? 0 : SFXVolume);
                foreach (var effect in LoopingSFXs.Values)
                {
                    if (value)
                    {
                        effect.Mute();
                    }
                    else
                    {
                        effect.RestoreVolume();
                    }
                }
            }
        }
    }

    /// <summary>Whether voices can be heard. Switching them off stops the line on <see cref="VOSFXSource"/>.</summary>
    public bool IsVOEnabled
    {
        get => _isVOEnabled;
        set
        {
            if (_isVOEnabled != value)
            {
                _isVOEnabled = value;
                if (!value && IsSourcePlaying(VOSFXSource))
                {
                    StopVOSFX();
                }

                VOSFXSource.Volume = value ? VOSFXVolume : 0;
            }
        }
    }

    /// <summary>
    /// Whether effects are paused. No new effects start meanwhile, except delayed ones that were already waiting.
    /// </summary>
    public bool IsPausedSFX => _sfxPauses.IsPaused;

    /// <summary>Whether spoken lines are paused. No new lines start meanwhile.</summary>
    public bool IsVOSFXPaused => VOSFXGroup.IsPaused;

    /// <summary>Whether looping effects are paused. New loops then start when all are resumed.</summary>
    public bool IsPausedLoopingSFX => LoopingSFXGroup.IsPaused;

    internal SoundGroup MusicGroup { get; } = new();

    internal SoundGroup UIMusicGroup { get; } = new();

    internal SoundGroup UISFXGroup { get; } = new();

    internal SoundGroup VOSFXGroup { get; } = new();

    internal SoundGroup LoopingSFXGroup { get; } = new();

    /// <summary>
    /// Whether all sounds pause when the window loses the focus. Views that take the focus themselves set this to
    /// false, and restore the previous value afterwards.
    /// </summary>
    public bool ShouldHandleFocusChange
    {
        get;
        set
        {
            field = value;
            if (value)
            {
                FollowFocus();
            }
        }
    } = true;

    public void MuteMusic(bool mute)
    {
        if (IsMusicMuted != mute)
        {
            IsMusicMuted = mute;
            _onMusicStatusChanged?.Invoke(mute);
        }
    }

    public void MuteSFX(bool mute)
    {
        if (IsSFXMuted != mute)
        {
            IsSFXMuted = mute;
            _onSFXStatusChanged?.Invoke(mute);
        }
    }

    public void EnableVO(bool enable) => IsVOEnabled = enable;

    /// <summary>Pauses the current effects. A delayed one that is already waiting is still heard.</summary>
    public void PauseSFX() => SetSFXPaused(true, by: this);

    /// <summary>Ends the pause of <see cref="PauseSFX"/>, but not those of others, such as that of the game.</summary>
    public void ResumeSFX() => SetSFXPaused(false, by: this);

    public void PlaySFX() => ResumeSFX();

    /// <summary>Pauses the current music of the menus; other music can be played meanwhile.</summary>
    public void PauseUIMusic() => UIMusicSource.Pause();

    /// <summary>Pauses the current sound of the menus; others can be played meanwhile.</summary>
    public void PauseUISFX() => UISFXSource.Pause();

    public void ResumeUISFX() => UISFXSource.Resume();

    public void PauseVOSFX() => VOSFXGroup.SetPaused(true, by: this);

    /// <summary>Ends the pause of <see cref="PauseVOSFX"/>, but not those of others.</summary>
    public void ResumeVOSFX() => VOSFXGroup.SetPaused(false, by: this);

    public void PauseAllSFX(bool aIsPaused)
    {
        if (aIsPaused)
        {
            PauseSFX();
            PauseUISFX();
            PauseVOSFX();
        }
        else
        {
            ResumeSFX();
            ResumeVOSFX();
            ResumeUISFX();
        }
    }

    public void PauseAll()
    {
        PauseAllLoopingSFX();
        PauseMusic();
        PauseSFX();
        PauseUIMusic();
        PauseUISFX();
        PauseVOSFX();
    }

    /// <summary>Ends the pauses of <see cref="PauseAll"/>, but not those of others.</summary>
    public void ResumeAll()
    {
        ResumeAllLoopingSFX();
        PlayMusic();
        ResumeSFX();
        PlayUIMusic();
        ResumeUISFX();
        ResumeVOSFX();
    }

    public void StopAllAudio()
    {
        StopAllLoopingSFX();
        StopSFX();
        StopMusic(false);
        StopUIMusic(false);
    }

    public void ResetVolume()
    {
        if (!IsMusicMuted)
        {
            MusicSource1.Volume = MusicVolume;
            MusicSource2.Volume = MusicVolume;
            UIMusicSource.Volume = _uiMusicVolume;
        }

        if (!IsSFXMuted)
        {
            VOSFXSource.Volume = VOSFXVolume;
            UISFXSource.Volume = SFXVolume;
            SFXSourceList.ForEach(source => source.Volume = SFXVolume);
        }

        NarratorSource.Volume = SFXVolume;
        _videoAudioVolume = MusicVolume;
    }

    /// <summary>
    /// Applies a low-pass filter to the music, with a cut-off up to 22000 Hz and a resonance from 1 to 10.
    /// </summary>
    public void EnableMusicLowPassFilter(float cutoffFrequency, float lowpassResonanceQ)
    {
        EnableLowPassFilter(MusicSource1, cutoffFrequency, lowpassResonanceQ);
        EnableLowPassFilter(MusicSource2, cutoffFrequency, lowpassResonanceQ);
    }

    public void DisableMusicLowPassFilter()
    {
        FilterOf(MusicSource1).IsEnabled = false;
        FilterOf(MusicSource2).IsEnabled = false;
    }

    public void EnableUIMusicLowPassFilter(float cutoffFrequency, float lowpassResonanceQ) =>
        EnableLowPassFilter(UIMusicSource, cutoffFrequency, lowpassResonanceQ);

    public void DisableUIMusicLowPassFilter() => FilterOf(UIMusicSource).IsEnabled = false;

    /// <summary>Ducks the music. The interval is in seconds, and includes both fades.</summary>
    public void DuckMusic(float duckedVolume, float duckingInterval, float volumeChangePerSecond)
    {
        var music = LastingMusicSource;
        var volume =
            _isDucking ? _ducking.InitialVolume
            : _musicFadeIn.IsRunningOn(music) ? _musicFadeIn.Params.EndVolume
            : music.Volume;
        var transition = (volume - duckedVolume) / volumeChangePerSecond;
        if (volumeChangePerSecond > 0 && transition > 0)
        {
            DuckMusic(
                new DuckMusicParams(
                    volume,
                    transition,
                    duckingInterval - 2 * transition,
                    duckedVolume,
                    volumeChangePerSecond
                )
            );
        }
        else
        {
            CancelMusicDuckingRoutine();
        }
    }

    /// <summary>Ducks the music, from the volume that an earlier ducking has reached.</summary>
    public void DuckMusic(DuckMusicParams duckingParams)
    {
        if (IsMusicMuted || !IsPlayingMusic)
        {
            CancelMusicDuckingRoutine();
        }
        else
        {
            EndDucking();
            if (_musicFadeIn.IsRunningOn(LastingMusicSource))
            {
                // It would go on raising the volume.
                _musicFadeIn.Stop();
            }

            (_ducking, _isDucking) = (duckingParams, true);
            StartRoutine(DuckRoutine, DuckMusicRoutine(duckingParams));
        }
    }

    /// <summary>Ends the ducking at once.</summary>
    public void CancelMusicDuckingRoutine()
    {
        if (_isDucking)
        {
            SetMusicVolume(_ducking.InitialVolume);
            EndDucking();
        }
    }

    public void PlaySFXWithMusicDucking(AudioClip? clip, float duckedVolume, float volumeChangePerSecond)
    {
        if (clip == null)
        {
            Log.Warning("Requested to play null clip!");
            return;
        }

        if (!IsSFXMuted && !IsPausedSFX)
        {
            DuckMusic(duckedVolume, clip.Length, volumeChangePerSecond);
        }

        PlaySFX(clip);
    }

    /// <summary>Whether the program has only a part of the display to itself. Always false on this platform.</summary>
    public static bool IsDisplaySplit() => false;

    protected override void OnApplicationFocus(bool hasFocus)
    {
        base.OnApplicationFocus(hasFocus);
        if (ShouldHandleFocusChange && !IsDisplaySplit() && ReferenceEquals(s_instance, this))
        {
            FollowFocus();
            ApplicationFocusChanged?.Invoke(hasFocus);
        }
    }

    internal void SetSFXPaused(bool isPaused, object by)
    {
        if (_sfxPauses.SetPaused(isPaused, by))
        {
            SFXSourceList.ForEach(source => source.SetPaused(isPaused));
        }
    }

    private static AudioLowPassFilter FilterOf(AudioSource source) => source.GetComponent<AudioLowPassFilter>()!;

    private static void EnableLowPassFilter(AudioSource source, float cutoff, float resonance)
    {
        var filter = FilterOf(source);
        filter.CutoffFrequency = cutoff;
        filter.Resonance = resonance;
        filter.IsEnabled = true;
    }

    private void FollowFocus()
    {
        SetSFXPaused(!Application.HasFocus, by: typeof(Application));
        SoundGroup[] others = [MusicGroup, UIMusicGroup, UISFXGroup, VOSFXGroup, LoopingSFXGroup];
        foreach (var group in others)
        {
            group.SetPaused(!Application.HasFocus, by: typeof(Application));
        }
    }

    private void EndDucking()
    {
        _isDucking = false;
        StopRoutines(DuckRoutine);
    }

    private IEnumerator DuckMusicRoutine(DuckMusicParams ducking)
    {
        var (initial, transition, hold, ducked, _) = ducking;
        // Music that was still fading in has not reached its volume yet, and may already be ducked.
        var start = Math.Min(LastingMusicSource.Volume, initial);
        var time = Time.DeltaTime;
        for (; time < transition; time += Time.DeltaTime)
        {
            SetMusicVolume(Interpolation.Lerp(start, ducked, time / transition));
            yield return null;
        }

        time += hold;
        var end = Time.Now + hold;
        do
        {
            // In every frame, because unmuting the music restores its full volume.
            SetMusicVolume(ducked);
            yield return null;
        } while (Time.Now < end);

        for (time += Time.DeltaTime; time < hold + 2 * transition; time += Time.DeltaTime)
        {
            SetMusicVolume(Interpolation.Lerp(ducked, initial, (time - hold - transition) / transition));
            yield return null;
        }

        SetMusicVolume(initial);
        _isDucking = false;
    }
}
