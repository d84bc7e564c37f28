namespace Zipvale.Engine;

/// <summary>
/// An operation that may take several frames, or be complete when it is returned. A routine can wait for it.
/// </summary>
public class AsyncOperation
{
    private Action<AsyncOperation>? _completed;

    public bool IsDone { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; internal set; }

    /// <summary>
    /// Raised once, before waiting routines continue; a handler that is added later is called at once.
    /// </summary>
    public event Action<AsyncOperation>? Completed
    {
        add
        {
            if (IsDone)
            {
                value?.Invoke(this);
            }
            else
            {
                _completed += value;
            }
        }
        remove => _completed -= value;
    }

    protected internal void Complete()
    {
        if (IsDone)
        {
            return;
        }

        IsDone = true;
        Progress = 1;
        var completed = _completed;
        _completed = null;
        Listeners.Notify(completed, this);
    }
}
