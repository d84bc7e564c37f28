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
            TavroTelemetry.LogEvent(pending.TelemetryEvent!);
            pending.Dispose();
            _pending.Remove(typeof(T));
        }
    }

    public void LogEventWithDelay<T>(float duration)
        where T : IEvent
    {
        if (_pending.TryGetValue(typeof(T), out var pending))
        {
            pending.DelayComplete += LogEvent<T>;
            pending.DelayBy(duration);
        }
    }
}
