namespace Zipvale.Framework;

/// <summary>Executes and undoes commands, the latest first.</summary>
public interface ICommandInvoker
{
    bool HasPrevious { get; }

    void Execute(ICommand command);

    /// <summary>Undoes the latest command and returns it; returns null when none is left.</summary>
    ICommand? RevertPrevious();
}
