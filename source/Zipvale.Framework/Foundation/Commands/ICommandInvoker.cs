namespace Zipvale.Framework;

/// <summary>Executes commands and takes them back, the latest first.</summary>
public interface ICommandInvoker
{
    bool HasPrevious { get; }

    void Execute(ICommand command);

    /// <summary>The command that was taken back; null when none was left.</summary>
    ICommand? RevertPrevious();
}
