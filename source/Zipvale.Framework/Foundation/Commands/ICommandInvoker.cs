namespace Zipvale.Framework;

/// <summary>Executes and undoes commands, the latest first.</summary>
public interface ICommandInvoker
{
    bool HasPrevious { get; }

    void Execute(ICommand command);

    /// <summary>The command that was undone; null when none was left.</summary>
    ICommand? RevertPrevious();
}
