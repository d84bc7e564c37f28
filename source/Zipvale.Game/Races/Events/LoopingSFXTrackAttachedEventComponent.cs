using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A sound that goes on from here to the event's end, and travels with the train that brought it about.</summary>
public class LoopingSFXTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    /// <summary>The name by which it is stopped.</summary>
    internal string _uniqueId = "";
    internal AudioClip? _beginAudioClip;
    internal AudioClip? _loopingAudioClip;
    internal AudioClip? _endAudioClip;

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        Race?.GameSceneAudioService.Play3DLoopingSFXUnderTransform(
            SceneObject,
            AudioManager3D.eSfxType.SFX,
            vehicleBase.Transform,
            _beginAudioClip,
            _loopingAudioClip,
            _endAudioClip,
            _uniqueId
        );
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        Stop();
    }

    public override void Reset()
    {
        base.Reset();
        Stop();
    }

    private void Stop() => Race?.GameSceneAudioService.Stop3DLoopingSFX(_uniqueId, SceneObject);
}
