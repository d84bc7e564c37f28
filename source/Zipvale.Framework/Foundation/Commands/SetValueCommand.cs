/*
 * Implements an undoable assignment, while subclasses define how the value is read and written
 * through `GetValue` and `SetValue`. `Execute` must come before `Revert`, which otherwise writes
 * the default value.
 */
namespace Zipvale.Framework;

/// <summary>Sets a receiver's value; undoing restores the one that it had when the command was executed.</summary>
public abstract class SetValueCommand<TReceiver, TValue> : ICommand
    where TReceiver : class
{
    private TValue? _nextValue;
    private TValue? _previousValue;
    private TReceiver? _receiver;

    protected SetValueCommand(TReceiver receiver, TValue? value)
    {
        ArgumentNullException.ThrowIfNull(receiver);
        _nextValue = value;
        _receiver = receiver;
    }

    public virtual void Execute()
    {
        // Read before writing, or undo would restore the new value.
        _previousValue = GetValue(_receiver!);
        SetValue(_receiver!, _nextValue);
    }

    public virtual void Revert() => SetValue(_receiver!, _previousValue);

    /// <summary>
    /// Drops the receiver, so neither execute nor revert afterwards.
    /// </summary>
    public virtual void Dispose()
    {
        _nextValue = default;
        _receiver = null;
        GC.SuppressFinalize(this);
    }

    protected abstract TValue? GetValue(TReceiver receiver);

    protected abstract void SetValue(TReceiver receiver, TValue? value);
}
