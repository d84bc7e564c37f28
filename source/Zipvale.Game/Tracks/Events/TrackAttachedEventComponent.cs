using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Something that happens when a vehicle passes a <see cref="TrackAttachedEvent"/>.</summary>
public abstract class TrackAttachedEventComponent : Component
{
    public TrackAttachedEvent? TrackAttachedEvent { get; private set; }

    /// <summary>The concrete kind, by which trains refuse components.</summary>
    public Type ComponentType => field ??= GetType();

    /// <summary>Before every race.</summary>
    public virtual void Init(TrackAttachedEvent trackAttachedEvent) => TrackAttachedEvent = trackAttachedEvent;

    /// <summary>Once, when the race has loaded the track.</summary>
    public virtual void Load() { }

    /// <summary>Before a restart.</summary>
    public virtual void Reset() { }

    public virtual void Trigger(VehicleBase vehicleBase) { }

    /// <summary>The event that ends this one was passed, perhaps without this one having fired.</summary>
    public virtual void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    ) { }
}
