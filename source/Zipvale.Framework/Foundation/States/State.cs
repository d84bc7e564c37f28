using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>One state of a <see cref="Context"/>. It runs until something sets <see cref="IsDone"/>.</summary>
public class State : SubjectObserver
{
    /// <summary>
    /// Called each time the state begins, with the state as its argument. It may already set <see cref="IsDone"/>.
    /// </summary>
    public Action<State>? OnStateBegin;

    public string? StateId { get; set; }

    /// <summary>The id of the next state, unless <see cref="GetNextStateId"/> is overridden.</summary>
    public string? NextStateID { get; set; }

    public bool IsRunning { get; private set; }

    /// <summary>Whether the state is done. The machine changes to the next state in its next update.</summary>
    [field: NotStored]
    public bool IsDone { get; set; }

    /// <summary>
    /// Called when the state ends, and then removed. <see cref="NextStateID"/> has been read by then: set it before, or
    /// call <see cref="Context.SetCurrentState"/> here.
    /// </summary>
    public Action? OnStateDone { get; set; }

    [field: NotStored]
    public virtual Context? CurrentContext { get; set; }

    public virtual void AssignContext(Context context) => CurrentContext = context;

    public virtual void OnBegin()
    {
        IsRunning = true;
        IsDone = false;
        OnStateBegin?.Invoke(this);
    }

    public virtual void OnEnd()
    {
        IsRunning = false;
        var done = OnStateDone;
        OnStateDone = null;
        done?.Invoke();
    }

    public virtual void UpdateState() { }

    public virtual void AfterFrameUpdateState() { }

    public virtual string? GetNextStateId() => NextStateID;
}
