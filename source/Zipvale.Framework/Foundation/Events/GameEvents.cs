namespace Zipvale.Framework;

/// <summary>Passes each game event to its handler. An event has at most one handler.</summary>
public static class GameEvents
{
    private static readonly Dictionary<GameEvent, Action<object?, object?[]>> s_handlersByGameEvent = [];

    /// <summary>Replaces an earlier handler; null removes it.</summary>
    public static void SetHandler(GameEvent gameEvent, Action<object?, object?[]>? handler)
    {
        if (handler is null)
        {
            s_handlersByGameEvent.Remove(gameEvent);
        }
        else
        {
            s_handlersByGameEvent[gameEvent] = handler;
        }
    }

    public static void Fire(GameEvent gameEvent, object? sender, params object?[] args)
    {
        if (s_handlersByGameEvent.TryGetValue(gameEvent, out var handler))
        {
            handler(sender, args);
        }
    }
}
