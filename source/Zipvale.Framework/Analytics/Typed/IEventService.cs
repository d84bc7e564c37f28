namespace Zipvale.Framework;

/// <summary>Keeps one pending event of each class until it is logged.</summary>
public interface IEventService
{
    /// <summary>The pending event, which is created if there is none.</summary>
    T Create<T>()
        where T : IEvent, new();

    /// <inheritdoc cref="Create"/>
    T Get<T>()
        where T : IEvent, new();

    void LogEvent<T>()
        where T : IEvent;

    void LogEventWithDelay<T>(float duration)
        where T : IEvent;
}
