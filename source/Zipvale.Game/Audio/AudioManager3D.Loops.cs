using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

// Sounds of three parts: a beginning, a part that repeats until it is stopped, and an end.
public sealed partial class AudioManager3D
{
    private readonly List<LoopingSFX3DHandler> _loopingSFX3DHandlerPool = [];

    /// <summary>A stopped loop stays in this list, and keeps its handler, until its end has been played.</summary>
    private readonly List<LoopingSFX3D> _loopingSFX3Ds = [];

    /// <summary>
    /// Returns null when this sound type is muted, or the pool is exhausted. A loop starts at full volume, whatever its
    /// settings say; <see cref="SetVolumeLoopingSFX"/> changes it.
    /// </summary>
    public LoopingSFX3DHandler? Play3DLoopingSFXAtPosition(
        SceneObject sfxId,
        eSfxType sfxType,
        Vector3 position,
        AudioClip? beginClip,
        AudioClip? loopClip,
        AudioClip? endClip,
        string loopingSFXName,
        AudioSourceData? data
    )
    {
        var handler = Play3DLoopingSFXUnderTransform(
            sfxId,
            sfxType,
            Transform,
            beginClip,
            loopClip,
            endClip,
            loopingSFXName,
            data
        );
        handler.OrNull()?.Transform.Position = position;
        return handler;
    }

    /// <inheritdoc cref="Play3DLoopingSFXAtPosition"/>
    public LoopingSFX3DHandler? Play3DLoopingSFXUnderTransform(
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parent,
        AudioClip? beginClip,
        AudioClip? loopClip,
        AudioClip? endClip,
        string loopingSFXName,
        AudioSourceData? data
    )
    {
        if (!CanPlaySFXType(sfxType) || GetFreeLoopingSFX3DHandler().OrNull() is not { } handler)
        {
            return null;
        }

        handler.ResetHandler(parent);
        var sound = handler.Prepare(sfxType, loopingSFXName, data, beginClip, loopClip, endClip);
        _loopingSFX3Ds.Add(new LoopingSFX3D(sound, handler, sfxId));
        sound.RestoreVolume();
        sound.Play();
        return handler;
    }

    /// <summary>Does nothing if the owner already plays a loop of that name.</summary>
    public LoopingSFX3DHandler? TryPlay3DLoopingSFXUnderTransform(
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parent,
        AudioClip? beginClip,
        AudioClip? loopClip,
        AudioClip? endClip,
        string loopingSFXName,
        AudioSourceData? data
    ) =>
        IsLooping3DSFXPlaying(loopingSFXName, sfxId)
            ? null
            : Play3DLoopingSFXUnderTransform(
                sfxId,
                sfxType,
                parent,
                beginClip,
                loopClip,
                endClip,
                loopingSFXName,
                data
            );

    /// <summary>Returns false once the loop is stopped, even while its end still plays.</summary>
    public bool IsLooping3DSFXPlaying(string loopSFXName, SceneObject sfxId)
    {
        foreach (var loop in CleanLoopingSFX3Ds())
        {
            if (loop.Matches(loopSFXName, sfxId) && !loop.IsStopped)
            {
                return true;
            }
        }

        return false;
    }

    public void StopLooping3DSFX(string loopSFXName, SceneObject sfxId) =>
        Change(loopSFXName, sfxId, 0, static (loop, _) => loop.Stop());

    public void StopAllLooping3DSFXUnderTransform(Transform parent)
    {
        foreach (var loop in CleanLoopingSFX3Ds())
        {
            for (var above = loop.Handler.Transform; above != null; above = above.Parent)
            {
                if (above == parent)
                {
                    loop.Stop();
                }
            }
        }
    }

    public void SetPauseLoopingSFX(string loopSFXName, SceneObject sfxId, bool isPaused) =>
        Change(loopSFXName, sfxId, isPaused, static (loop, isPaused) => loop.Sound.SetPaused(isPaused));

    /// <summary>Mutes or unmutes a loop, which is heard only while the player's settings allow it, too.</summary>
    public void SetMuteLoopingSFX(string loopSFXName, SceneObject sfxId, bool isMuted) =>
        Change(loopSFXName, sfxId, isMuted, static (loop, isMuted) => loop.Handler.IsMuteOverriden = isMuted);

    public void SetVolumeLoopingSFX(string loopSFXName, SceneObject sfxId, float volume) =>
        Change(loopSFXName, sfxId, volume, static (loop, volume) => loop.Handler.SetVolume(volume));

    public void SetPitchLoopingSFX(string loopSFXName, SceneObject sfxId, float pitch) =>
        Change(loopSFXName, sfxId, pitch, static (loop, pitch) => loop.Handler.SetPitch(pitch));

    public void SetMuteAllLoopingSFX3D(eSfxType type, bool isMuted) =>
        CleanLoopingSFX3Ds()
            .FindAll(loop => loop.Handler.SFXType == type)
            .ForEach(loop => loop.Handler.IsSwitchedOff = isMuted);

    public void SetPauseAllLoopingSFX3D(bool isPaused) =>
        CleanLoopingSFX3Ds().ForEach(loop => loop.Sound.SetPaused(isPaused));

    /// <summary>
    /// Calls `step` for each loop with this name and owner. The value is passed separately, so that trains can do this
    /// in every frame without allocating a closure.
    /// </summary>
    private void Change<T>(string name, SceneObject owner, T value, Action<LoopingSFX3D, T> step)
    {
        foreach (var loop in CleanLoopingSFX3Ds())
        {
            if (loop.Matches(name, owner))
            {
                step(loop, value);
            }
        }
    }

    private List<LoopingSFX3D> CleanLoopingSFX3Ds()
    {
        for (var i = _loopingSFX3Ds.Count - 1; i >= 0; i--)
        {
            if (_loopingSFX3Ds[i].IsOver)
            {
                _loopingSFX3Ds[i].Handler.OrNull()?.ResetHandler(Transform);
                _loopingSFX3Ds.RemoveAt(i);
            }
        }

        return _loopingSFX3Ds;
    }

    private LoopingSFX3DHandler? GetFreeLoopingSFX3DHandler()
    {
        var active = CleanLoopingSFX3Ds();
        _loopingSFX3DHandlerPool.RemoveAll(static handler => handler == null);
        return _loopingSFX3DHandlerPool.Find(handler => !active.Exists(loop => loop.Handler == handler)).OrNull()
            ?? Grow(_loopingSFX3DHandlerPool, LOOPING_SFX_SOURCE_PREFAB_PATH);
    }

    /// <summary>A loop that is being played, and its owner.</summary>
    private sealed class LoopingSFX3D(LoopingSFX loopingSFX, LoopingSFX3DHandler handler, SceneObject sfxId)
    {
        public LoopingSFX Sound => loopingSFX;
        public LoopingSFX3DHandler Handler => handler;
        public bool IsStopped { get; private set; }

        /// <summary>Also true when the handler was reset without a call of <see cref="Stop"/>.</summary>
        public bool IsOver =>
            handler == null
            || !handler.IsEndAudioSourcePlaying
                && !handler.EndAudioSource.IsPaused
                && (IsStopped || sfxId == null || !handler.IsLoopingSFXPlayingOrPaused);

        public bool Matches(string name, SceneObject owner) => sfxId == owner && loopingSFX.Tag == name;

        public void Stop()
        {
            if (!IsStopped)
            {
                IsStopped = true;
                loopingSFX.Stop();
            }
        }
    }
}
