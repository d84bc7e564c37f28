namespace Zipvale.Framework;

/// <inheritdoc cref="IEventService"/>
public sealed class EventService : IEventService
{
    private readonly Dictionary<Type, IEvent> _pending = [];

    public T Create<T>()
        where T : IEvent, new()
    {
        if (!_pending.TryGetValue(typeof(T), out var pending))
        {
            pending = new T();
            pending.Create();
            _pending[typeof(T)] = pending;
        }

        return (T)pending;
    }

    public T Get<T>()
        where T : IEvent, new() => Create<T>();

    public void LogEvent<T>()
        where T : IEvent
    {
        if (_pending.TryGetValue(typeof(T), out var pending))
        {
            pending.Build();
            // Removed before it is logged, because a handler may create the next event of this class.
            _pending.Remove(typeof(T));
            TavroTelemetry.LogEvent(pending.TelemetryEvent!);
            pending.Dispose();
        }
    }

    public void LogEventWithDelay<T>(float duration)
        where T : IEvent
    {
        if (_pending.TryGetValue(typeof(T), out var pending))
        {
            pending.DelayComplete -= LogEvent<T>;
            pending.DelayComplete += LogEvent<T>;
            pending.DelayBy(duration);
        }
    }
}
