using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// A place on the track whose components act when a vehicle passes. Another event can end what this one
/// begins.
/// </summary>
public class TrackAttachedEvent : TrackAttachedAnchor
{
    internal bool _isEventActiveOnRaceStart = true;

    internal List<TrackAttachedEventComponent> _trackAttachedEventComponents = [];

    internal TrackAttachedEvent? _endTrackAttachedEvent;

    internal List<TrackAttachedEvent> _trackAttachedEventToDisableOnTrigger = [];

    internal List<TrackAttachedEvent> _trackAttachedEventToEnableOnTrigger = [];

    /// <summary>Raised at the end of <see cref="Trigger"/>, with this event and the vehicle.</summary>
    public event Action<TrackAttachedEvent, VehicleBase>? OnTriggered;

    /// <summary>Only an active event fires. This is reset before every race, but not between laps.</summary>
    public bool IsEventActive { get; set; } = true;

    public List<TrackAttachedEventComponent> TrackAttachedEventComponents => _trackAttachedEventComponents;

    public TrackAttachedEvent? EndTrackAttachedEvent => _endTrackAttachedEvent.OrNull();

    /// <summary>Set on an end event: the event that it ends.</summary>
    public TrackAttachedEvent? StartTrackAttachedEvent { get; set; }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        OnTriggered = null;
        _endTrackAttachedEvent.OrNull()?.OnTriggered -= OnEndTrackAttachedEventTriggered;
    }

    /// <summary>Called before every race.</summary>
    public virtual void Init()
    {
        IsEventActive = _isEventActiveOnRaceStart;
        foreach (var component in _trackAttachedEventComponents)
        {
            component.OrNull()?.Init(this);
        }

        if (_endTrackAttachedEvent != null)
        {
            _endTrackAttachedEvent.OnTriggered -= OnEndTrackAttachedEventTriggered;
            _endTrackAttachedEvent.OnTriggered += OnEndTrackAttachedEventTriggered;
            _endTrackAttachedEvent.StartTrackAttachedEvent = this;
        }
    }

    /// <summary>Called once, when the race has loaded the track.</summary>
    public virtual void Load()
    {
        foreach (var component in _trackAttachedEventComponents)
        {
            component.OrNull()?.Load();
        }
    }

    /// <summary>Called before a restart; <see cref="Init"/> follows.</summary>
    public void Reset()
    {
        IsEventActive = _isEventActiveOnRaceStart;
        _endTrackAttachedEvent.OrNull()?.OnTriggered -= OnEndTrackAttachedEventTriggered;
        foreach (var component in _trackAttachedEventComponents)
        {
            component.OrNull()?.Reset();
        }
    }

    /// <summary>Called when a vehicle has passed. Trains trigger the components themselves, before this call.</summary>
    public virtual void Trigger(VehicleBase vehicleBase, bool triggerComponents)
    {
        if (!IsEventActive)
        {
            return;
        }

        if (triggerComponents)
        {
            foreach (var component in _trackAttachedEventComponents)
            {
                component.OrNull()?.Trigger(vehicleBase);
            }
        }

        Switch(_trackAttachedEventToDisableOnTrigger, false);
        Switch(_trackAttachedEventToEnableOnTrigger, true);
        OnTriggered?.Invoke(this, vehicleBase);
    }

    /// <summary>Returns the first component of the given type, or null.</summary>
    public T? GetTrackAttachedEventComponent<T>()
        where T : class
    {
        foreach (var component in _trackAttachedEventComponents)
        {
            if (component.OrNull() is T match)
            {
                return match;
            }
        }

        return null;
    }

    private void OnEndTrackAttachedEventTriggered(TrackAttachedEvent trackAttachedEvent, VehicleBase vehicleBase)
    {
        if (!IsEventActive)
        {
            return;
        }

        foreach (var component in _trackAttachedEventComponents)
        {
            component.OrNull()?.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        }
    }

    private static void Switch(List<TrackAttachedEvent> events, bool isActive)
    {
        foreach (var other in events)
        {
            other.OrNull()?.IsEventActive = isActive;
        }
    }
}
