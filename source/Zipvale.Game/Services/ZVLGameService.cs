namespace Zipvale.Game;

/// <summary>A service with the lifetime of a race scene.</summary>
public abstract class ZVLGameService : ZVLService
{
    /// <summary>Called before a restart in the same scene.</summary>
    public virtual void Reset() { }

    public virtual void OnPause() { }

    public virtual void OnResume() { }
}
