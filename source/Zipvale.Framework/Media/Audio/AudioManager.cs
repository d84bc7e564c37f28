using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Plays the sounds that do not come from an object in the scene: music that cross-fades between two sources, the music
/// and the clicks of the menus, one spoken line, a pool of effects, and loops by name.
/// </summary>
public sealed partial class AudioManager : Component
{
    private static AudioManager? s_instance;
    private static bool s_isOver;

    internal float _uiMusicVolume = 1;
    internal float _backgroundMusicVolume = 1;

    private float _videoAudioVolume = 1;

    /// <summary>False for a surplus second instance, which does nothing.</summary>
    private bool _isRegistered;

    static AudioManager() => Application.WorldEmptied += static () => (s_instance, s_isOver) = (null, false);

    /// <summary>Raised when the manager and all its sources exist.</summary>
    public static event Action? PostCreate;

    public static event Action? PreDestroy;

    public static event Action? PostDestroy;

    /// <summary>
    /// The one manager, created on first use. There is none once the program ends, so code that runs when an object is
    /// destroyed checks <see cref="IsInstanceNull"/> first.
    /// </summary>
    public static AudioManager Instance
    {
        get
        {
            if (s_instance == null && !s_isOver)
            {
                var holder = SceneObject.Find(nameof(AudioManager)).OrNull() ?? new SceneObject(nameof(AudioManager));
                s_instance = holder.GetOrAddComponent<AudioManager>();
                holder.KeepAcrossScenes();
            }

            return s_instance!;
        }
    }

    /// <summary>Unlike <see cref="Instance"/>, this does not create the manager.</summary>
    public static bool IsInstanceNull => s_instance == null;

    /// <summary>The music cross-fades between this source and <see cref="MusicSource2"/>.</summary>
    public AudioSource MusicSource1 { get; private set; } = null!;

    public AudioSource MusicSource2 { get; private set; } = null!;

    public AudioSource UIMusicSource { get; private set; } = null!;

    public AudioSource VOSFXSource { get; private set; } = null!;

    public AudioSource UISFXSource { get; private set; } = null!;

    public AudioSource NarratorSource { get; private set; } = null!;

    public AudioSource VideoSource { get; private set; } = null!;

    public void PlayVideoSource(AudioClip? clip, bool looping)
    {
        if (VideoSource != null)
        {
            VideoSource.Clip = clip;
            VideoSource.IsLooping = looping;
            VideoSource.Time = 0;
            VideoSource.Play();
        }
    }

    public void StopVideoSource() => VideoSource.OrNull()?.Stop();

    public void PauseVideoSource() => VideoSource.OrNull()?.Pause();

    public void ResumeVideoSource() => VideoSource.OrNull()?.Resume();

    protected override void OnCreate()
    {
        base.OnCreate();
        if (s_instance != null)
        {
            return;
        }

        s_instance = this;
        _isRegistered = true;
        _customMusicVolume = MusicVolume;
        var music = new SceneObject("MusicSources");
        music.Transform.SetParent(Transform);
        MusicSource1 = AddMusicSource(music, "Music1", MusicVolume, MusicGroup);
        MusicSource2 = AddMusicSource(music, "Music2", MusicVolume, MusicGroup);
        UIMusicSource = AddMusicSource(music, "UIMusic", _uiMusicVolume, UIMusicGroup);
        UIMusicSource.IsLooping = true;
        VOSFXSource = AddSource(VOSFXVolume, VOSFXGroup);
        UISFXSource = AddSource(SFXVolume, UISFXGroup);
        NarratorSource = AddSource(SFXVolume);
        VideoSource = AddSource(_videoAudioVolume);
        SceneObject.GetOrAddComponent<AudioManagerPauseHandler>();
        SceneObject.KeepAcrossScenes();
        FollowFocus();
        PostCreate?.Invoke();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!_isRegistered)
        {
            return;
        }

        PreDestroy?.Invoke();
        StopVOSFX();
        StopAllRoutines();
        StopAllLoopingSFX();
        End();
        PostDestroy?.Invoke();
    }

    protected override void OnApplicationQuit()
    {
        base.OnApplicationQuit();
        RemoveAllLoopingSFX();
        End();
    }

    private void End()
    {
        if (ReferenceEquals(s_instance, this))
        {
            (s_instance, s_isOver) = (null, true);
        }
    }

    private static AudioSource AddMusicSource(SceneObject parent, string name, float volume, SoundGroup group)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform);
        child.AddComponent<AudioLowPassFilter>().IsEnabled = false;
        return child.AddComponent<AudioSource>(source => (source.Volume, source.Group) = (volume, group));
    }

    private AudioSource AddSource(float volume, SoundGroup? group = null) =>
        AddComponent<AudioSource>(source => (source.Volume, source.Group) = (volume, group));
}
