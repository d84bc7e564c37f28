using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A component that is notified of the global pause while it is active. One that is deactivated during the pause, such
/// as an object that returns to its pool, is not notified of the end, and has to resume by itself when it is activated.
/// </summary>
public abstract class PausableBehaviour : Component
{
    protected override void OnActivated()
    {
        base.OnActivated();
        PauseManager.Paused += OnPaused;
        PauseManager.Resumed += OnResumed;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        PauseManager.Paused -= OnPaused;
        PauseManager.Resumed -= OnResumed;
    }

    protected virtual void OnPaused() { }

    protected virtual void OnResumed() { }
}
