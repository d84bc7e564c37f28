namespace Zipvale.Framework;

/// <summary>Executes commands with undo and redo. Disposing commands is up to the code that creates them.</summary>
public sealed class CommandInvoker : ICommandInvoker
{
    /// <summary>The redo stack: undone since the last execution, the latest on top.</summary>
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
