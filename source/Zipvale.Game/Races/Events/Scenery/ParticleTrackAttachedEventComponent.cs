/*
 * Trigger clears and replays the listed emitters, and the event's end only stops their emission,
 * so particles already in the air can live out their time.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Restarts particles when a train passes, and stops them at the event's end.</summary>
public class ParticleTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    internal List<ParticleEmitter> _particleSystems = [];

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        foreach (var particles in _particleSystems)
        {
            // Clear comes first, so that a new pass doesn't mix with particles left from the
            // previous one. A null entry is skipped.
            particles.OrNull()?.Clear();
            particles.OrNull()?.Play();
        }
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        foreach (var particles in _particleSystems)
        {
            particles.OrNull()?.StopEmitting();
        }
    }
}
