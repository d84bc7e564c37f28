using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// A positional sound beside the track that is played when a train passes, by default only a child's.
/// </summary>
public class SFXTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    private const float MinDistance = 0.01f;

    /// <summary>Position of the sound; null means the event's position.</summary>
    internal Transform? _sfxAnchor;
    internal float _sfxRange = 350;
    internal bool _computerCanTrigger;

    /// <summary>Tags this component's delayed calls, so that a restart or the scene's end can cancel them.</summary>
    private readonly string _delayTag = Guid.NewGuid().ToString();
    private AudioManager3D.AudioSourceData? _audioSourceData;

    protected AudioManager3D.AudioSourceData AudioSourceData => _audioSourceData ??= CreateAudioSourceData();

    protected Transform Anchor => _sfxAnchor != null ? _sfxAnchor : TrackAttachedEvent!.Transform;

    public override void Reset()
    {
        base.Reset();
        CancelDelayedCalls();
        StopSFX();
    }

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        if (_computerCanTrigger || TrainOf(vehicleBase) is { IsHuman: true })
        {
            PlaySFX(vehicleBase);
        }
    }

    protected override void OnDestroyed()
    {
        CancelDelayedCalls();
        base.OnDestroyed();
    }

    protected virtual AudioManager3D.AudioSourceData CreateAudioSourceData() =>
        new(IsLooping: false, Volume: 1, SpatialBlend: 1, MinDistance, _sfxRange);

    protected virtual void StopSFX() { }

    protected virtual void PlaySFX(VehicleBase vehicleBase) { }

    /// <summary>Runs the callback after a number of seconds, or at once if it is 0.</summary>
    protected void After(float seconds, Action call)
    {
        if (seconds > 0)
        {
            DelayCall.BySeconds(seconds, call, _delayTag);
        }
        else
        {
            call();
        }
    }

    protected void CancelDelayedCalls() => DelayCall.CancelWithTag(_delayTag);

    protected void PlayAtAnchor(AudioClip clip) =>
        Race?.GameSceneAudioService.Play3DSFXUnderTransform(
            SceneObject,
            AudioManager3D.eSfxType.SFX,
            Anchor,
            clip,
            AudioSourceData
        );

    protected void StopAtAnchor(AudioClip? clip)
    {
        if (clip != null)
        {
            Race?.GameSceneAudioService.Stop3DSFX(clip.Name, SceneObject);
        }
    }
}
