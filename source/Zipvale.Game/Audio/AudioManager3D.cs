using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Plays positional sounds from two pools: one for sounds that play once, one for loops. Each sound has
/// an owner and a name, to distinguish the same sound of two trains. All follow the player's sound switches, and pause
/// together with spoken lines.
/// </summary>
public sealed partial class AudioManager3D : Component
{
    public const string AUDIO_SOURCE_PREFAB_PATH = "Prefabs/3DAudioManager/3DAudioSource";
    public const string LOOPING_SFX_SOURCE_PREFAB_PATH = "Prefabs/3DAudioManager/Looping3DSFXHandler";

    private const int DEFAULT_AUDIO_SOURCE_POOL_SIZE = 5;
    private const int DEFAULT_AUDIO_SOURCE_POOL_MAX_SIZE = 50;

    private static AudioManager3D? s_instance;

    private readonly List<AudioSourceHandler> _audioSourcePool = [];

    /// <summary>The sounds of both pools.</summary>
    private readonly SoundGroup _group = new();

    private bool _3dSFXMuted;
    private bool _3dMusicMuted;

    /// <summary>The sound setting that applies to a sound.</summary>
    public enum eSfxType
    {
        SFX = 0,
        MUSIC = 1,
    }

    /// <summary>The only instance, which is on the same object as the framework's audio manager.</summary>
    public static AudioManager3D Instance =>
        s_instance = s_instance.OrNull() ?? AudioManager.Instance.SceneObject.GetOrAddComponent<AudioManager3D>();

    public static bool IsInstanceNull => s_instance == null;

    protected override void OnCreate() => OnPostCreate();

    /// <summary>Empties both pools and fills them with a few new sources.</summary>
    public void OnPostCreate()
    {
        Refill(_audioSourcePool, AUDIO_SOURCE_PREFAB_PATH);
        Refill(_loopingSFX3DHandlerPool, LOOPING_SFX_SOURCE_PREFAB_PATH);
    }

    protected override void Update()
    {
        FollowSwitch(eSfxType.SFX, ref _3dSFXMuted);
        FollowSwitch(eSfxType.MUSIC, ref _3dMusicMuted);
        _group.SetPaused(AudioManager.Instance.IsVOSFXPaused, by: this);
    }

    /// <summary>
    /// Asks the framework's audio manager, which follows the player's settings, instead of reading the saved game.
    /// </summary>
    public bool CanPlay3DSFX() => !AudioManager.Instance.IsSFXMuted;

    public bool CanPlay3DMusic() => !AudioManager.Instance.IsMusicMuted;

    public bool CanPlaySFXType(eSfxType type) =>
        type == eSfxType.SFX && CanPlay3DSFX() || type == eSfxType.MUSIC && CanPlay3DMusic();

    /// <summary>Returns null when this sound type is muted, or the pool is exhausted.</summary>
    public AudioSourceHandler? Play3DSFXAtPosition(
        SceneObject sfxId,
        eSfxType sfxType,
        Vector3 position,
        AudioClip? clip,
        AudioSourceData? data
    )
    {
        var handler = Play3DSFXUnderTransform(sfxId, sfxType, Transform, clip, data);
        handler.OrNull()?.Transform.Position = position;
        return handler;
    }

    /// <inheritdoc cref="Play3DSFXAtPosition"/>
    public AudioSourceHandler? Play3DSFXUnderTransform(
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parent,
        AudioClip? clip,
        AudioSourceData? data
    )
    {
        var handler = CanPlaySFXType(sfxType) ? GetFreeAudioSource() : null;
        if (handler != null && clip != null)
        {
            handler.ResetHandler(parent);
            handler.Play(sfxId, sfxType, clip, data);
        }

        return handler;
    }

    /// <summary>Does nothing if the owner already plays that clip.</summary>
    public void TryPlay3DSFXUnderTransform(
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parent,
        AudioClip clip,
        AudioSourceData? data
    ) => TryPlayRandom3DSFXUnderTransform([clip], sfxId, sfxType, parent, data);

    public void PlayRandom3DSFXUnderTransform(
        AudioClip[] clips,
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parent,
        AudioSourceData? data
    )
    {
        if (clips.Length > 0)
        {
            Play3DSFXUnderTransform(sfxId, sfxType, parent, Dice.Pick(clips), data);
        }
    }

    /// <summary>Does nothing if the owner already plays one of the clips.</summary>
    public void TryPlayRandom3DSFXUnderTransform(
        AudioClip[] clips,
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parent,
        AudioSourceData? data
    )
    {
        if (
            !Sounds()
                .Any(sound =>
                    sound.SfxId == sfxId && sound.AudioSource.IsPlaying && clips.Contains(sound.AudioSource.Clip)
                )
        )
        {
            PlayRandom3DSFXUnderTransform(clips, sfxId, sfxType, parent, data);
        }
    }

    public void Stop3DSFX(string audioName, SceneObject sfxId) =>
        Sounds(audioName, sfxId).ForEach(sound => sound.ResetHandler(Transform));

    public void SetPauseSingleAudioSourceSFX(string audioName, SceneObject sfxId, bool isPaused) =>
        Sounds(audioName, sfxId).ForEach(sound => sound.SetPaused(isPaused));

    public void SetMuteSingleAudioSourceSFX(string audioName, SceneObject sfxId, bool isMuted) =>
        Sounds(audioName, sfxId).ForEach(sound => sound.SetMutedAlone(isMuted));

    public void SetMuteAll3DSFXs(eSfxType type, bool isMuted)
    {
        SetMuteAllSingleAudioSourceSFX3D(type, isMuted);
        SetMuteAllLoopingSFX3D(type, isMuted);
    }

    public void SetMuteAllSingleAudioSourceSFX3D(eSfxType type, bool isMuted) =>
        Sounds().FindAll(sound => sound.SFXType == type).ForEach(sound => sound.SetMutedWithAll(isMuted));

    public void SetPauseAllSingleAudioSourceSFX3D(bool isPaused) =>
        Sounds().ForEach(sound => sound.SetPaused(isPaused));

    private void FollowSwitch(eSfxType type, ref bool isMuted)
    {
        if (isMuted == CanPlaySFXType(type))
        {
            isMuted = !isMuted;
            SetMuteAll3DSFXs(type, isMuted);
        }
    }

    /// <summary>The pool, without sources that were destroyed together with their parent object.</summary>
    private List<AudioSourceHandler> Sounds()
    {
        _audioSourcePool.RemoveAll(static sound => sound == null);
        return _audioSourcePool;
    }

    private List<AudioSourceHandler> Sounds(string name, SceneObject owner) =>
        Sounds().FindAll(sound => sound.SfxId == owner && sound.AudioSource.Clip.OrNull()?.Name == name);

    /// <summary>
    /// Returns a source that is not playing, even if it is paused alone; null if the pool is exhausted.
    /// </summary>
    private AudioSourceHandler? GetFreeAudioSource() =>
        Sounds().Find(sound => _group.IsPaused ? !sound.IsPlayingOrPaused : !sound.AudioSource.IsPlaying).OrNull()
        ?? Grow(_audioSourcePool, AUDIO_SOURCE_PREFAB_PATH);

    private T? Grow<T>(List<T> pool, string path)
        where T : Component
    {
        if (pool.Count >= DEFAULT_AUDIO_SOURCE_POOL_MAX_SIZE || Resources.Load<T>(path).OrNull() is not { } template)
        {
            return null;
        }

        var handler = SceneObject.Copy(template, Transform);
        handler.SceneObject.GetComponentsInChildren<AudioSource>().ForEach(source => source.Group = _group);
        pool.Add(handler);
        return handler;
    }

    private void Refill<T>(List<T> pool, string path)
        where T : Component
    {
        pool.ForEach(static handler => Destroy(handler.OrNull()?.SceneObject));
        pool.Clear();
        for (var i = 0; i < DEFAULT_AUDIO_SOURCE_POOL_SIZE; i++)
        {
            Grow(pool, path);
        }
    }

    /// <summary>Settings of an audio source. Its volume falls linearly between the two distances.</summary>
    public sealed record AudioSourceData(
        bool IsLooping,
        float Volume,
        float SpatialBlend,
        float MinDistance,
        float MaxDistance
    )
    {
        public static AudioSourceData Of(AudioSource source) =>
            new(source.IsLooping, source.Volume, source.SpatialBlend, source.MinDistance, source.MaxDistance);

        public void ApplyTo(AudioSource source)
        {
            (source.IsLooping, source.Volume, source.SpatialBlend) = (IsLooping, Volume, SpatialBlend);
            (source.MinDistance, source.MaxDistance) = (MinDistance, MaxDistance);
        }
    }
}
