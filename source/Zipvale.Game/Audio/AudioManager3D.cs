using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Plays sounds from where things stand. Each belongs to an owner and has a name, so that the same sound of two trains
/// can be told apart. Its sources are used again and again.
/// </summary>
public partial class AudioManager3D : SingletonComponent<AudioManager3D>
{
    private const int DEFAULT_AUDIO_SOURCE_POOL_MAX_SIZE = 50;

    private readonly List<AudioSourceHandler> _audioSourcePool = [];
    private readonly List<LoopingSFX3DHandler> _loopingSFX3DHandlerPool = [];

    /// <summary>By which of the player's switches a sound goes.</summary>
    public enum eSfxType
    {
        SFX = 0,
        MUSIC = 1,
    }

    /// <summary>How a source sounds. Its volume falls evenly between the two distances.</summary>
    public sealed record AudioSourceData(
        bool IsLooping,
        float Volume,
        float SpatialBlend,
        float MinDistance,
        float MaxDistance
    )
    {
        public void ApplyTo(AudioSource source)
        {
            (source.IsLooping, source.Volume, source.SpatialBlend) = (IsLooping, Volume, SpatialBlend);
            (source.MinDistance, source.MaxDistance) = (MinDistance, MaxDistance);
        }
    }

    /// <summary>Plays a clip once; none when there is no clip, or too much sounds already.</summary>
    public AudioSourceHandler? Play3DSFXUnderTransform(
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parent,
        AudioClip? clip,
        AudioSourceData data
    )
    {
        if (clip == null || FindFree(_audioSourcePool).OrNull() is not { } handler)
        {
            return null;
        }

        Attach(handler.Transform, parent);
        handler.Play(sfxId, sfxType, clip, data);
        return handler;
    }

    /// <summary>Plays a beginning, then a part that repeats until it is stopped, which an end follows.</summary>
    public LoopingSFX3DHandler? Play3DLoopingSFXUnderTransform(
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parent,
        AudioClip? beginClip,
        AudioClip? loopClip,
        AudioClip? endClip,
        string loopingSFXName,
        AudioSourceData data
    )
    {
        if (FindFree(_loopingSFX3DHandlerPool).OrNull() is not { } handler)
        {
            return null;
        }

        Attach(handler.Transform, parent);
        handler.Play(sfxId, sfxType, loopingSFXName, data, beginClip, loopClip, endClip);
        return handler;
    }

    public void Stop3DSFX(string audioName, SceneObject sfxId)
    {
        foreach (var handler in _audioSourcePool)
        {
            if (handler != null && handler.SfxId == sfxId && handler.ClipName == audioName)
            {
                handler.Stop();
            }
        }
    }

    public void StopLooping3DSFX(string loopSFXName, SceneObject sfxId) => Find(loopSFXName, sfxId).OrNull()?.Stop();

    public void SetPitchLoopingSFX(string loopSFXName, SceneObject sfxId, float pitch) =>
        Find(loopSFXName, sfxId).OrNull()?.SetPitch(pitch);

    public void SetVolumeLoopingSFX(string loopSFXName, SceneObject sfxId, float volume) =>
        Find(loopSFXName, sfxId).OrNull()?.SetVolume(volume);

    public bool IsLooping3DSFXPlaying(string loopSFXName, SceneObject sfxId) => Find(loopSFXName, sfxId) != null;

    private LoopingSFX3DHandler? Find(string name, SceneObject owner)
    {
        foreach (var handler in _loopingSFX3DHandlerPool)
        {
            if (
                handler != null
                && handler.IsLoopingSFXPlayingOrPaused
                && handler.SfxId == owner
                && handler.SFXName == name
            )
            {
                return handler;
            }
        }

        return null;
    }

    /// <summary>One that is silent, or a new one. Those whose train is gone went with it.</summary>
    private T? FindFree<T>(List<T> pool)
        where T : Component, IPooledSound, new()
    {
        for (var i = pool.Count - 1; i >= 0; i--)
        {
            if (pool[i] == null)
            {
                pool.RemoveAt(i);
            }
            else if (!pool[i].IsBusy)
            {
                return pool[i];
            }
        }

        if (pool.Count >= DEFAULT_AUDIO_SOURCE_POOL_MAX_SIZE)
        {
            return null;
        }

        var handler = new SceneObject(typeof(T).Name, Transform).AddComponent<T>();
        pool.Add(handler);
        return handler;
    }

    private static void Attach(Transform source, Transform parent)
    {
        source.SetParent(parent, keepWorldPlacement: false);
        source.LocalPosition = Vector3.Zero;
        source.LocalRotation = Quaternion.Identity;
    }

    /// <summary>What the manager must know of a source to use it again.</summary>
    internal interface IPooledSound
    {
        bool IsBusy { get; }
    }
}
