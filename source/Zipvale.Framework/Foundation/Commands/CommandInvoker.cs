using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Executes commands and can undo them. Disposing commands is up to the code that creates them.</summary>
[NotStored]
public sealed class CommandInvoker : ICommandInvoker
{
    /// <summary>
    /// Commands that were undone since the last execution, the latest on top. Nothing reads it yet: there is no redo.
    /// </summary>
    private readonly Stack<ICommand> _next = new();

    private readonly Stack<ICommand> _previous = new();

    public bool HasPrevious => _previous.Count > 0;

    public void Execute(ICommand command)
    {
        ArgumentNullException.ThrowIfNull(command);
        command.Execute();
        _previous.Push(command);
        _next.Clear();
    }

    public ICommand? RevertPrevious()
    {
        if (!_previous.TryPop(out var command))
        {
            return null;
        }

        command.Revert();
        _next.Push(command);
        return command;
    }
}
