using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// A looping sound with a start and an end part. Both lanes share one sound, which ends when the train that started it
/// leaves.
/// </summary>
public class LoopingSFXTrackAttachedEventComponent : SFXTrackAttachedEventComponent
{
    /// <summary>Identifies the running sound, to change its volume and to stop it.</summary>
    internal string _uniqueId = "";
    internal AudioClip? _beginAudioClip;
    internal AudioClip? _loopingAudioClip;
    internal AudioClip? _endAudioClip;
    internal LoopingSFXTrackAttachedEventComponent? _otherRaceLaneLoopingSFXComponent;
    internal float _delayStartTime;
    internal float _delayEndTime;

    /// <summary>Whether the sound fades out as the train slows down.</summary>
    internal bool _relateVolumeToVelocity;

    /// <summary>Whether a train is within this lane's stretch.</summary>
    private bool _isVehiclesListening;

    /// <summary>The sounds of the train whose velocity sets the volume.</summary>
    private TrainMovementSFXController? _followed;

    private bool HasClips => _beginAudioClip != null && _loopingAudioClip != null && _endAudioClip != null;

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        if (_computerCanTrigger || TrainOf(vehicleBase) is not { IsHuman: false })
        {
            StopSFX();
        }
    }

    protected override void OnDestroyed()
    {
        Follow(null);
        base.OnDestroyed();
    }

    protected override AudioManager3D.AudioSourceData CreateAudioSourceData() =>
        base.CreateAudioSourceData() with
        {
            IsLooping = true,
        };

    protected override void PlaySFX(VehicleBase vehicleBase)
    {
        base.PlaySFX(vehicleBase);
        if (!HasClips)
        {
            return;
        }

        _isVehiclesListening = true;
        if (_otherRaceLaneLoopingSFXComponent.OrNull() is not { _isVehiclesListening: true })
        {
            After(_delayStartTime, () => StartLoop(vehicleBase));
        }
    }

    protected override void StopSFX()
    {
        base.StopSFX();
        if (!HasClips)
        {
            return;
        }

        _isVehiclesListening = false;
        Follow(null);
        // A delayed start would otherwise follow the stop, and the sound would play forever.
        CancelDelayedCalls();
        After(_delayEndTime, StopLoop);
    }

    private void StartLoop(VehicleBase vehicle)
    {
        Race?.GameSceneAudioService.Play3DLoopingSFXUnderTransform(
            SceneObject,
            AudioManager3D.eSfxType.SFX,
            Anchor,
            _beginAudioClip,
            _loopingAudioClip,
            _endAudioClip,
            _uniqueId,
            AudioSourceData
        );
        if (_relateVolumeToVelocity)
        {
            Follow(TrainOf(vehicle)?.TrainMovementContext.TrainMovementSFXController);
        }
    }

    private void StopLoop() => Race?.GameSceneAudioService.Stop3DLoopingSFX(_uniqueId, SceneObject);

    private void Follow(TrainMovementSFXController? sounds)
    {
        _followed.OrNull()?.OnLoopingSFXUpdate -= OnLoopingSFXUpdate;
        _followed = sounds;
        _followed.OrNull()?.OnLoopingSFXUpdate += OnLoopingSFXUpdate;
    }

    private void OnLoopingSFXUpdate(TrainController train) =>
        AudioManager3D.Instance.SetVolumeLoopingSFX(_uniqueId, SceneObject, MathF.Min(train.CurrentVelocity, 1));
}
