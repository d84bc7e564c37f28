namespace Zipvale.Framework;

/// <summary>A command that can be undone.</summary>
public interface ICommand : IDisposable
{
    void Execute();
    void Revert();
}

/// <summary>
/// An asynchronous command, which raises an event when it is complete.
/// </summary>
public interface IAsyncCommand : ICommand
{
    event Action<IAsyncCommand>? Executed;
    event Action<IAsyncCommand>? Reverted;
}
