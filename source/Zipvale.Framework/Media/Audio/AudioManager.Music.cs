using System.Collections;
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Plays the music of the game and of its menus.</summary>
public sealed partial class AudioManager
{
    public const string MusicPath = "Audio/Music/";

    private const string TwoBackgroundMusicRoutine = "PlayTwoBackgroundMusicRoutine";
    private const string BackgroundMusicOnceRoutine = "PlayBackgroundMusicOnceRoutine";
    private const float DefaultFadeTime = 1;

    private readonly Fade _musicFadeIn = new();
    private readonly Fade _musicFadeOut = new();
    private readonly Fade _uiMusicFadeIn = new();
    private readonly Fade _uiMusicFadeOut = new();

    private float _musicVolume = 1;
    private float _customMusicVolume;
    private bool _isPlayingCustomMusicVolume;
    private float _fadeTime = DefaultFadeTime;

    /// <summary>The default volume of music, from 0 to 1. Music that is already playing keeps its own.</summary>
    public float MusicVolume
    {
        get => _musicVolume;
        set
        {
            if (value is >= 0 and <= 1)
            {
                (_musicVolume, _videoAudioVolume) = (value, value);
            }
        }
    }

    /// <summary>Seconds that every fade takes, also those that are under way.</summary>
    public float FadeTime
    {
        get => _fadeTime;
        set => _fadeTime = value > 0 ? value : _fadeTime;
    }

    /// <summary>Whether music is paused. Music that is requested meanwhile starts when it is resumed.</summary>
    public bool MusicPaused => MusicGroup.IsPaused;

    public bool IsPlayingMusic => MusicSource1.IsPlaying || MusicSource2.IsPlaying;

    /// <summary>Whether music is playing, and not just fading out.</summary>
    public bool HasLastingMusic => IsLasting(MusicSource1) || IsLasting(MusicSource2);

    /// <summary>The music source that is playing or paused.</summary>
    public AudioSource PlayingMusicSource =>
        MusicSource2.IsPlaying || MusicSource2.IsPaused && !MusicSource1.IsPlaying ? MusicSource2 : MusicSource1;

    public AudioClip? PlayingMusicClip => PlayingMusicSource.Clip;

    /// <summary>Empty when there is none.</summary>
    public string PlayingMusicClipName => PlayingMusicClip.OrNull()?.Name ?? "";

    /// <summary>The source that plays the current music, not the one that is fading out.</summary>
    private AudioSource LastingMusicSource =>
        _musicFadeOut.IsRunningOn(MusicSource2) ? MusicSource1 : PlayingMusicSource;

    private float CurrentMusicVolume => _isPlayingCustomMusicVolume ? _customMusicVolume : MusicVolume;

    public void ResetFadeTime() => FadeTime = DefaultFadeTime;

    /// <summary>Returns the clip at that path in the music folder, or else at the path itself.</summary>
    public static AudioClip? FindMusic(string path) => FindClip(path, MusicPath);

    public static AudioClip? FindClip(string path, string defaultPath) =>
        Resources.Load<AudioClip>(defaultPath + path).OrNull() ?? Resources.Load<AudioClip>(path);

    public void PlayMusic(string path) => PlayMusic(FindMusic(path));

    public void PlayMusic(string path, float volume) => PlayMusic(FindMusic(path), volume);

    public void PlayMusic(string path, bool crossFade) => PlayMusic(FindMusic(path), crossFade);

    public void PlayMusic(string path, bool crossFade, float volume) => PlayMusic(FindMusic(path), crossFade, volume);

    public void PlayMusic(AudioClip? clip) => PlayMusic(clip, true);

    public void PlayMusic(AudioClip? clip, float volume) => PlayMusic(clip, true, volume);

    public void PlayMusic(AudioClip? clip, bool crossFade) => PlayMusic(clip, crossFade, MusicVolume);

    /// <summary>Changes the music to a clip. If it is already playing and not fading out, it continues.</summary>
    public void PlayMusic(AudioClip? clip, bool crossFade, float volume, bool playOneShot = false, int timeSamples = 0)
    {
        if (clip == null)
        {
            return;
        }

        _isPlayingCustomMusicVolume = MathF.Abs(volume - MusicVolume) > float.Epsilon;
        if (_isPlayingCustomMusicVolume)
        {
            _customMusicVolume = volume;
        }

        if (IsPlayingOn(MusicSource1, clip) || IsPlayingOn(MusicSource2, clip))
        {
            return;
        }

        EndDucking();
        if (!crossFade || MusicPaused || IsMusicMuted)
        {
            ChangeMusicAtOnce(clip, volume, playOneShot, timeSamples);
            return;
        }

        var (next, last) =
            MusicSource1.IsPlaying && !MusicSource2.IsPlaying
                ? (MusicSource2, MusicSource1)
                : (MusicSource1, MusicSource2);
        var hadMusic = IsPlayingMusic;
        next.Stop();
        next.Clip = clip;
        next.TimeSamples = timeSamples;
        if (hadMusic)
        {
            // Fade from the current volume: the old music may be ducked, or still fading in.
            FadeOutMusic(_musicFadeOut, new AudioFadeParams("", last, last.Volume, 0, StopOnEnd: true));
        }
        else
        {
            last.Clip = null;
        }

        FadeInMusic(_musicFadeIn, new AudioFadeParams("", next, 0, volume, StopOnEnd: playOneShot));
    }

    /// <summary>
    /// Plays music from a time in seconds, without a cross-fade. Does nothing if it is already playing.
    /// </summary>
    public void PlayMusicAtTime(string path, float time)
    {
        var clip = FindMusic(path);
        if (clip != null)
        {
            PlayMusic(clip, false, 1, timeSamples: (int)(clip.Frequency * time));
        }
    }

    /// <summary>
    /// Plays music from the position that the previous music had reached, for versions of the same piece.
    /// </summary>
    public void PlayMusicInSync(AudioClip? clip, bool crossFade)
    {
        var time = PlayingMusicSource.Time;
        PlayMusic(clip, crossFade);
        foreach (var source in (ReadOnlySpan<AudioSource>)[MusicSource1, MusicSource2])
        {
            if (clip != null && source.Clip == clip && clip.Length >= time)
            {
                source.Time = time;
            }
        }
    }

    /// <summary>
    /// Resumes after <see cref="PauseMusic"/>, and music whose own source was paused. The pauses of others remain.
    /// </summary>
    public void PlayMusic()
    {
        MusicGroup.SetPaused(false, by: this);
        MusicSource1.Resume();
        MusicSource2.Resume();
    }

    public void PauseMusic() => MusicGroup.SetPaused(true, by: this);

    public void StopMusic() => StopMusic(true);

    public void StopMusic(bool fadeOut)
    {
        EndDucking();
        if (!fadeOut || IsMusicMuted || MusicPaused)
        {
            _musicFadeIn.Stop();
            _musicFadeOut.Stop();
            Silence(MusicSource1);
            Silence(MusicSource2);
            return;
        }

        var (last, other) =
            MusicSource1.IsPlaying && !MusicSource2.IsPlaying
                ? (MusicSource1, MusicSource2)
                : (MusicSource2, MusicSource1);
        other.Clip = null;
        if (last.IsPlaying)
        {
            FadeOutMusic(_musicFadeOut, new AudioFadeParams("", last, last.Volume, 0, StopOnEnd: true));
        }
        else
        {
            // If its own source is paused, the music would otherwise resume later.
            last.Stop();
        }
    }

    public void SetMusicAsLooping(bool loop)
    {
        MusicSource1.IsLooping = loop;
        MusicSource2.IsLooping = loop;
    }

    /// <summary>Sets the volume of the current music, until the music changes or is muted.</summary>
    public void SetMusicVolume(float volume)
    {
        if (!IsMusicMuted)
        {
            LastingMusicSource.Volume = volume;
        }
    }

    public void FadeMusicVolume(float initialVolume, float fadeVolume)
    {
        if (IsMusicMuted)
        {
            return;
        }

        if (MusicPaused)
        {
            // Nobody would hear the fade.
            _musicFadeIn.Stop();
            SetMusicVolume(fadeVolume);
            return;
        }

        FadeInMusic(
            _musicFadeIn,
            new AudioFadeParams("", LastingMusicSource, initialVolume, fadeVolume, StopOnEnd: false)
        );
    }

    /// <summary>
    /// Plays music. Does nothing if a music source still holds this piece, even if it has ended or is fading out. An
    /// adjustment above 0 and up to 1 scales its volume; other values are ignored.
    /// </summary>
    public void PlayBackgroundMusic(string musicName, float aVolume, float aVolumeAdjustmentPercentage)
    {
        if (Holds(MusicSource1, musicName) || Holds(MusicSource2, musicName))
        {
            return;
        }

        var share = aVolumeAdjustmentPercentage is > 0 and <= 1 ? aVolumeAdjustmentPercentage : 1;
        PlayMusic(musicName, true, aVolume * share);
    }

    public void PlayBackgroundMusic(string aMusicName, string aVolumeAdjustmentPercentage) =>
        PlayBackgroundMusic(aMusicName, _backgroundMusicVolume, ParseFloat(aVolumeAdjustmentPercentage));

    public void PlayBackgroundMusic(string aMusicName) => PlayBackgroundMusic(aMusicName, _backgroundMusicVolume, 0);

    /// <summary>Switches to this music if a different one is current; does nothing if there is no music.</summary>
    public void ResetBackgroundMusic(string musicName)
    {
        if (HoldsOther(MusicSource1, musicName) || HoldsOther(MusicSource2, musicName))
        {
            PlayMusic(musicName, true, _backgroundMusicVolume);
        }
    }

    /// <summary>Plays one piece to its end and then another, which repeats if music is set to loop.</summary>
    public void PlayTwoBackgroundMusic(string musicPlayOnce, string musicPlayLoop) =>
        PlayTwoBackgroundMusic(musicPlayOnce, musicPlayLoop, _backgroundMusicVolume, _backgroundMusicVolume);

    public void PlayTwoBackgroundMusic(
        string musicPlayOnce,
        string musicPlayLoop,
        string volumeMusicOnceStr,
        string volumeMusicLoopStr
    ) =>
        PlayTwoBackgroundMusic(
            musicPlayOnce,
            musicPlayLoop,
            ParseFloat(volumeMusicOnceStr),
            ParseFloat(volumeMusicLoopStr)
        );

    public void PlayTwoBackgroundMusicPercentAdjust(
        string aMusicPlayOnce,
        string aMusicPlayLoop,
        string aPercentVolumeMusicOnceStr,
        string aPercentVolumeMusicLoopStr
    ) =>
        PlayTwoBackgroundMusic(
            aMusicPlayOnce,
            aMusicPlayLoop,
            ShareOfBackgroundVolume(aPercentVolumeMusicOnceStr),
            ShareOfBackgroundVolume(aPercentVolumeMusicLoopStr)
        );

    public void PlayBackgroundMusicOnce(string musicPlayOnce)
    {
        StopBackgroundRoutines();
        StartRoutine(BackgroundMusicOnceRoutine, PlayBackgroundMusicOnceRoutine(musicPlayOnce, _backgroundMusicVolume));
    }

    /// <summary>Parses a number with a decimal point. Commas only separate thousands, so "0,5" is 5.</summary>
    public static float ParseFloat(string text) =>
        float.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number)
            ? number
            : float.Parse(text, CultureInfo.CurrentCulture);

    public void PlayUIMusic(string path) => PlayUIMusic(path, true);

    public void PlayUIMusic(string path, bool fadeIn) => PlayUIMusic(FindMusic(path), fadeIn);

    public void PlayUIMusic(AudioClip? clip) => PlayUIMusic(clip, true);

    public void PlayUIMusic(AudioClip? clip, bool fadeIn)
    {
        if (clip == null)
        {
            return;
        }

        if (Application.HasFocus || !ShouldHandleFocusChange)
        {
            // The menu may ignore the return of the focus.
            UIMusicGroup.SetPaused(false, by: typeof(Application));
        }

        var isLeaving = _uiMusicFadeOut.IsRunning;
        _uiMusicFadeOut.Stop();
        if (Holds(UIMusicSource, clip.Name) && !isLeaving)
        {
            PlayUIMusic();
            return;
        }

        // If the same menu opens again during the fade-out, its music fades in from the volume that it had reached.
        var from = isLeaving && UIMusicSource.Clip == clip ? UIMusicSource.Volume : 0;
        UIMusicSource.Clip = clip;
        if (fadeIn && !IsMusicMuted)
        {
            FadeInMusic(_uiMusicFadeIn, new AudioFadeParams("", UIMusicSource, from, _uiMusicVolume, StopOnEnd: false));
        }
        else
        {
            SetUIMusicVolume(_uiMusicVolume);
            PlayUIMusic();
        }
    }

    public void PlayUIMusic()
    {
        if (UIMusicSource.Clip != null && !UIMusicSource.IsPlaying)
        {
            UIMusicSource.Play();
        }
    }

    public void StopUIMusic() => StopUIMusic(true);

    public void StopUIMusic(bool fadeOut)
    {
        _uiMusicFadeIn.Stop();
        _uiMusicFadeOut.Stop();
        if (fadeOut)
        {
            FadeOutMusic(
                _uiMusicFadeOut,
                new AudioFadeParams("", UIMusicSource, UIMusicSource.Volume, 0, StopOnEnd: true)
            );
        }
        else
        {
            Silence(UIMusicSource);
        }
    }

    public void SetUIMusicVolume(float volume)
    {
        if (!IsMusicMuted)
        {
            UIMusicSource.Volume = volume;
        }
    }

    private static void Silence(AudioSource source)
    {
        source.Stop();
        source.Clip = null;
    }

    private static bool Holds(AudioSource source, string musicName) =>
        source.Clip != null && source.Clip.Name == musicName;

    private static bool HoldsOther(AudioSource source, string musicName) =>
        source.Clip != null && source.Clip.Name != musicName;

    private bool IsPlayingOn(AudioSource source, AudioClip clip) => source.Clip == clip && IsLasting(source);

    private bool IsLasting(AudioSource source) => source.IsPlaying && !_musicFadeOut.IsRunningOn(source);

    private void ChangeMusicAtOnce(AudioClip clip, float volume, bool playOneShot, int timeSamples)
    {
        // A fade-out that kept running would silence the new music when it ends.
        _musicFadeIn.Stop();
        _musicFadeOut.Stop();
        Silence(MusicSource2);
        MusicSource1.Stop();
        MusicSource1.Volume = IsMusicMuted ? 0 : volume;
        MusicSource1.Clip = clip;
        MusicSource1.TimeSamples = timeSamples;
        if (playOneShot)
        {
            MusicSource1.PlayOnce();
        }
        else
        {
            MusicSource1.Play();
        }
    }

    private float ShareOfBackgroundVolume(string share) =>
        _backgroundMusicVolume * (string.IsNullOrEmpty(share) ? 1 : ParseFloat(share));

    private void StopBackgroundRoutines()
    {
        StopRoutines(TwoBackgroundMusicRoutine);
        StopRoutines(BackgroundMusicOnceRoutine);
    }

    private void PlayTwoBackgroundMusic(string once, string loop, float onceVolume, float loopVolume)
    {
        StopBackgroundRoutines();
        StartRoutine(TwoBackgroundMusicRoutine, PlayTwoBackgroundMusicRoutine(once, loop, onceVolume, loopVolume));
    }

    private IEnumerator PlayTwoBackgroundMusicRoutine(string once, string loop, float onceVolume, float loopVolume)
    {
        var clip = FindMusic(once);
        if (clip == null)
        {
            yield break;
        }

        PlayMusic(clip, true, onceVolume, playOneShot: true);
        for (var left = clip.Length; left > 0; left -= MusicPaused ? 0 : Time.DeltaTime)
        {
            yield return null;
        }

        // Skip the second piece if the music was stopped or changed in the meantime.
        if (IsKept(MusicSource1) || IsKept(MusicSource2))
        {
            PlayMusic(loop, true, loopVolume);
        }

        bool IsKept(AudioSource source) => source.Clip == clip && !_musicFadeOut.IsRunningOn(source);
    }

    private IEnumerator PlayBackgroundMusicOnceRoutine(string once, float volume)
    {
        PlayMusic(Resources.Load<AudioClip>(MusicPath + once), true, volume, playOneShot: true);
        yield return null;
    }
}
