using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Something that much of the game relies on, begun and ended by its owner in a fixed order.</summary>
public abstract class ZVLService : Component
{
    public virtual void Init() { }

    public virtual void CleanUp() { }
}
