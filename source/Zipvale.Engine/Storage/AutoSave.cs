namespace Zipvale.Engine;

/// <summary>
/// Schedules automatic writes of changed values: soon after a change, one write at a time, and again
/// after a failure.
/// </summary>
/// <param name="write">Starts writing on a worker thread.</param>
/// <param name="onFailure">Notified of the first failure in a row.</param>
public sealed class AutoSave(Func<Task> write, Action<Exception> onFailure)
{
    /// <summary>The debounce time: changes within these seconds share one write.</summary>
    private const float Delay = 0.5f;

    private float _waited;
    private Task? _writing;
    private bool _isFailing;

    /// <summary>Set whenever a value changes.</summary>
    public bool IsChanged { get; set; }

    /// <summary>Called once a frame.</summary>
    public void Update()
    {
        if (_writing is { IsCompleted: true })
        {
            Finish();
        }

        _waited = IsChanged ? _waited + Time.UnscaledDeltaTime : 0;
        if (_waited >= Delay && _writing is null)
        {
            (IsChanged, _waited) = (false, 0);
            _writing = write();
        }
    }

    /// <summary>Writes what has changed now, and waits for it.</summary>
    public void Flush()
    {
        Finish();
        if (IsChanged)
        {
            IsChanged = false;
            _writing = write();
            Finish();
        }
    }

    /// <summary>Waits for the running write; what it failed to write is marked as changed again.</summary>
    public void Finish()
    {
        if (_writing is not { } writing)
        {
            return;
        }

        Task.WaitAny(writing);
        _writing = null;
        IsChanged |= writing.IsFaulted;
        if (writing.IsFaulted && !_isFailing)
        {
            onFailure(writing.Exception.InnerException!);
        }

        _isFailing = writing.IsFaulted;
    }
}
