using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The display of a race.</summary>
public class GameUIService : Component
{
    internal RaceMeter? _raceMeter;

    public RaceMeter? RaceMeter => _raceMeter.OrNull();
}
