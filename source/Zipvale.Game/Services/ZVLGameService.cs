namespace Zipvale.Game;

/// <summary>A service that lives as long as a race.</summary>
public abstract class ZVLGameService : ZVLService
{
    /// <summary>Another race in the same scene is about to begin.</summary>
    public virtual void Reset() { }

    public virtual void OnPause() { }

    public virtual void OnResume() { }
}
