using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Base of the game's services, which their owner initialises and cleans up in a fixed order.</summary>
public abstract class ZVLService : Component
{
    public virtual void Init() { }

    public virtual void CleanUp() { }
}
