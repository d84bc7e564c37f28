using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The game events of the track camera.</summary>
public sealed class CustomGameEvent : GameEvent
{
    public static readonly GameEvent OnZoomOut = new CustomGameEvent();
    public static readonly GameEvent OnZoomIn = new CustomGameEvent();

    private CustomGameEvent() { }
}
