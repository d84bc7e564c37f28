/*
 * Starts sounds through the AudioManager3D pool and keeps the returned handlers in two lists, one
 * for single sounds and one for loops, so that it can still adjust them while they play. Each new
 * handler goes through a TryToRegister method, which calls Place to apply the current mode before
 * listing it. Update repeats this on a split screen, as the trains move, and drops finished
 * handlers. The split-screen setter and the mute methods call Place on the loops again, and Reset
 * hands back what is still listed.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.AudioManager3D;

namespace Zipvale.Game;

/// <summary>
/// Plays the positional sounds of a race, and mutes its loops during a pause. On a split screen, sounds come from no
/// direction, and their volume depends on the distance to the nearer train.
/// </summary>
public class GameSceneAudioService : ZVLGameService
{
    /// <summary>
    /// Seconds between two passes of Update, so a split-screen volume can lag behind the trains by
    /// about this long.
    /// </summary>
    private const float PROCESS_UPDATE_INTERVAL = 0.3f;

    private readonly List<AudioSourceHandler> _sfx3DAudioSourceHandlers = [];
    private readonly List<LoopingSFX3DHandler> _loopingSFX3DHanders = [];
    private float _lastProcessUpdateTime;
    private bool _onlyPlay2DSfx;
    private bool _isMuted;

    /// <summary>
    /// Whether sounds are played without a direction, for the split screen. The setter also converts loops that are
    /// already playing, such as those of the scenery.
    /// </summary>
    public bool OnlyPlay2DSfx
    {
        get => _onlyPlay2DSfx;
        set
        {
            if (value != _onlyPlay2DSfx)
            {
                // Place reads this property, so the new value must be stored before the loops are
                // converted. Single sounds already playing are not converted here; after a switch
                // to split screen, the next pass of Update reaches them.
                _onlyPlay2DSfx = value;
                ForceClean3DAudioHandlers();
                _loopingSFX3DHanders.ForEach(Place);
            }
        }
    }

    private static AudioManager3D Pool => AudioManager3D.Instance;

    protected override void Update()
    {
        if (Time.Now - _lastProcessUpdateTime <= PROCESS_UPDATE_INTERVAL)
        {
            return;
        }

        _lastProcessUpdateTime = Time.Now;
        ForceClean3DAudioHandlers();
        if (OnlyPlay2DSfx)
        {
            UpdateMultiplayerVolume();
        }
    }

    /// <summary>
    /// The pool may return null. Nothing is registered then, and the caller gets the null.
    /// </summary>
    public AudioSourceHandler? Play3DSFXAtPosition(
        SceneObject sfxId,
        eSfxType sfxType,
        Vector3 sourcePosition,
        AudioClip? audioclip,
        AudioSourceData? audioSourceData = null
    ) =>
        TryToRegisterAudioSourceHandlerToList(
            Pool.Play3DSFXAtPosition(sfxId, sfxType, sourcePosition, audioclip, OrDefault(audioSourceData))
        );

    public AudioSourceHandler? Play3DSFXUnderTransform(
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parentTransform,
        AudioClip? audioclip,
        AudioSourceData? audioSourceData = null
    ) =>
        TryToRegisterAudioSourceHandlerToList(
            Pool.Play3DSFXUnderTransform(sfxId, sfxType, parentTransform, audioclip, OrDefault(audioSourceData))
        );

    /// <summary>
    /// The name and sfxId together identify the loop, and Stop3DLoopingSFX needs the same pair to
    /// end it.
    /// </summary>
    public LoopingSFX3DHandler? Play3DLoopingSFXAtPosition(
        SceneObject sfxId,
        eSfxType sfxType,
        Vector3 sourcePosition,
        AudioClip? beginClip,
        AudioClip? loopClip,
        AudioClip? endClip,
        string loopingSFXName,
        AudioSourceData? audioSourceData = null
    ) =>
        TryToRegisterLoopingSFX3DHandlerToList(
            Pool.Play3DLoopingSFXAtPosition(
                sfxId,
                sfxType,
                sourcePosition,
                beginClip,
                loopClip,
                endClip,
                loopingSFXName,
                OrDefault(audioSourceData)
            )
        );

    public LoopingSFX3DHandler? Play3DLoopingSFXUnderTransform(
        SceneObject sfxId,
        eSfxType sfxType,
        Transform parentTransform,
        AudioClip? beginClip,
        AudioClip? loopClip,
        AudioClip? endClip,
        string loopingSFXName,
        AudioSourceData? audioSourceData = null
    ) =>
        TryToRegisterLoopingSFX3DHandlerToList(
            Pool.Play3DLoopingSFXUnderTransform(
                sfxId,
                sfxType,
                parentTransform,
                beginClip,
                loopClip,
                endClip,
                loopingSFXName,
                OrDefault(audioSourceData)
            )
        );

    /// <summary>
    /// The stop methods go straight to the pool and leave the lists alone;
    /// ForceClean3DAudioHandlers removes the stopped handlers later.
    /// </summary>
    public void Stop3DSFX(string audioName, SceneObject sfxId) => Pool.Stop3DSFX(audioName, sfxId);

    public void Stop3DLoopingSFX(string loopSFXName, SceneObject sfxId) => Pool.StopLooping3DSFX(loopSFXName, sfxId);

    public void StopAll3DLoopingSFXUnderTransform(Transform parentTransform) =>
        Pool.StopAllLooping3DSFXUnderTransform(parentTransform);

    /// <summary>Stops the framework's loops, which have no position, and leaves the positional ones playing.</summary>
    public void StopAllLoopingSFX() => AudioManager.Instance.StopAllLoopingSFX();

    /// <summary>
    /// Removes from the lists all finished sounds, and loops of which only the end clip is still playing.
    /// </summary>
    public void ForceClean3DAudioHandlers()
    {
        // The null test must come first, as it guards the property reads. Paused sounds count as
        // alive, or a pause would drop them from the lists and they could no longer be adjusted.
        _sfx3DAudioSourceHandlers.RemoveAll(static sound => sound == null || !sound.IsPlayingOrPaused);
        _loopingSFX3DHanders.RemoveAll(static loop =>
            loop == null || !loop.IsLoopingSFXPlayingOrPaused || loop.IsEndAudioSourcePlaying
        );
    }

    /// <summary>
    /// Shares one flag with OnPause and doesn't count calls, so a single unmute or resume lifts the
    /// mute, however often it was set.
    /// </summary>
    public void ManuallyMute() => SetMuted(true);

    public void ManuallyUnmute() => SetMuted(false);

    public override void OnPause() => ManuallyMute();

    public override void OnResume() => ManuallyUnmute();

    public override void Reset()
    {
        // Cleaning first removes null entries, on which ResetHandler would fail, and finished
        // handlers, which need no reset. The mute and split-screen flags keep their values.
        ForceClean3DAudioHandlers();
        _sfx3DAudioSourceHandlers.ForEach(static sound => sound.ResetHandler(Pool.Transform));
        _loopingSFX3DHanders.ForEach(static loop => loop.ResetHandler(Pool.Transform));
        _sfx3DAudioSourceHandlers.Clear();
        _loopingSFX3DHanders.Clear();
    }

    /// <summary>
    /// Stops the race's sounds. Those without a parent in the race scene would otherwise outlive that scene.
    /// </summary>
    public override void CleanUp() => Reset();

    private static AudioSourceData OrDefault(AudioSourceData? data) =>
        data ?? GameConstants.DEFAULT_3D_AUDIO_SOURCE_DATA;

    private AudioSourceHandler? TryToRegisterAudioSourceHandlerToList(AudioSourceHandler? sound)
    {
        if (sound != null)
        {
            // Placed before it is listed, so that the sound has its split-screen volume from the
            // start and not only after the next pass of Update.
            Place(sound);
            // If the pool returns a handler that is still listed, a second entry would have it
            // placed and reset twice.
            if (!_sfx3DAudioSourceHandlers.Contains(sound))
            {
                _sfx3DAudioSourceHandlers.Add(sound);
            }
        }

        return sound;
    }

    private LoopingSFX3DHandler? TryToRegisterLoopingSFX3DHandlerToList(LoopingSFX3DHandler? loop)
    {
        if (loop != null)
        {
            // Also applies the mute, so a loop that starts during a pause is silent until the
            // resume.
            Place(loop);
            if (!_loopingSFX3DHanders.Contains(loop))
            {
                _loopingSFX3DHanders.Add(loop);
            }
        }

        return loop;
    }

    private void UpdateMultiplayerVolume()
    {
        foreach (var sound in _sfx3DAudioSourceHandlers)
        {
            Place(sound);
        }

        foreach (var loop in _loopingSFX3DHanders)
        {
            Place(loop);
        }
    }

    private void Place(AudioSourceHandler sound)
    {
        // A blend of 0 removes the direction and the engine's distance falloff, so the volume is
        // worked out by hand below. _isMuted is not consulted, because the mute covers only loops.
        sound.AudioSource.SpatialBlend = OnlyPlay2DSfx ? 0 : 1;
        if (OnlyPlay2DSfx)
        {
            sound.AudioSource.Volume = CalculateAudioVolumeFromNearestTrainPosition(
                sound.Transform.Position,
                sound.AudioSource.MaxDistance
            );
        }
    }

    private void Place(LoopingSFX3DHandler loop)
    {
        loop.SetSpatialBlend(OnlyPlay2DSfx ? 0 : 1);
        // The mute is tested first, or Update would make loops audible again during a pause on a
        // split screen. The factor 1 brings a loop back to its full volume after an unmute or on
        // leaving the split screen.
        loop.ScaleVolume(
            _isMuted ? 0
            : OnlyPlay2DSfx
                ? CalculateAudioVolumeFromNearestTrainPosition(
                    loop.Transform.Position,
                    loop.LoopingAudioSource.MaxDistance
                )
            : 1
        );
    }

    /// <summary>Mutes or unmutes the loops; one-shot sounds are left to finish.</summary>
    private void SetMuted(bool isMuted)
    {
        _isMuted = isMuted;
        ForceClean3DAudioHandlers();
        _loopingSFX3DHanders.ForEach(Place);
    }

    /// <summary>
    /// Volume falls with the square of the distance, from 1 at the sound to 0 at maxRange and
    /// beyond. For a range of 350, a nearest train at 175 gives 1 - 0.25 = 0.75. Comparing squares
    /// gives the same nearest train without a square root. Needs the scene's services and race
    /// controller to exist.
    /// </summary>
    private static float CalculateAudioVolumeFromNearestTrainPosition(Vector3 sfxPosition, float maxRange)
    {
        var race = GameSceneServices.Instance!.RaceController;
        var nearest = MathF.Min(SquaredDistance(race.TrainControllerLeft), SquaredDistance(race.TrainControllerRight));
        return 1 - MathF.Min(1, nearest / (maxRange * maxRange));

        // A missing train counts as infinitely far, so the other one decides. With neither, the
        // ratio is capped at 1 and the volume is 0.
        float SquaredDistance(TrainController? train) =>
            train == null ? float.PositiveInfinity : Vector3.DistanceSquared(train.Transform.Position, sfxPosition);
    }
}
