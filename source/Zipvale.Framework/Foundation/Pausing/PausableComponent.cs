namespace Zipvale.Framework;

/// <summary>Can be paused and resumed.</summary>
public interface IPausable
{
    void OnPause();
    void OnResume();
}

/// <summary>Pauses and resumes one object for the <see cref="PauseManager"/>.</summary>
public sealed class PausableComponent(IPausable pausable)
{
    public IPausable PausableObj { get; } = pausable;

    public bool IsPaused { get; private set; }

    public void PauseBegin()
    {
        PausableObj.OnPause();
        IsPaused = true;
    }

    public void PauseEnd()
    {
        PausableObj.OnResume();
        IsPaused = false;
    }
}
