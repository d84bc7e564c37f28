using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Base of the actions that run when a vehicle passes a <see cref="TrackAttachedEvent"/>.</summary>
public abstract class TrackAttachedEventComponent : Component
{
    public TrackAttachedEvent? TrackAttachedEvent { get; private set; }

    /// <summary>The concrete type, by which train states filter components.</summary>
    public Type ComponentType => field ??= GetType();

    /// <summary>Called before every race.</summary>
    public virtual void Init(TrackAttachedEvent trackAttachedEvent) => TrackAttachedEvent = trackAttachedEvent;

    /// <summary>Called once, when the race has loaded the track.</summary>
    public virtual void Load() { }

    /// <summary>Called before a restart.</summary>
    public virtual void Reset() { }

    public virtual void Trigger(VehicleBase vehicleBase) { }

    /// <summary>
    /// Called when the event that ends this one is passed while this one is active, whether it has fired or not.
    /// </summary>
    public virtual void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    ) { }
}
