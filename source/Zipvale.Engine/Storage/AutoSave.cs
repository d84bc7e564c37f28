namespace Zipvale.Engine;

/// <summary>
/// Schedules automatic writes of changed values: soon after a change, one write at a time, and again
/// after a failure.
/// </summary>
/// <param name="write">Starts writing on a worker thread.</param>
/// <param name="onFailure">Called for the first of several failures in a row.</param>
public sealed class AutoSave(Func<Task> write, Action<Exception> onFailure)
{
    /// <summary>Seconds from a change until it is written, together with all changes in between.</summary>
    private const float Delay = 0.5f;

    private float _waited;
    private Task? _writing;
    private bool _isFailing;

    /// <summary>
    /// Whether a value has changed since the last write began. The owner sets this after each change.
    /// </summary>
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

    /// <summary>Writes the current changes at once, and waits until that is done.</summary>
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

    /// <summary>Waits for the running write. If it failed, the values are marked as changed again.</summary>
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
