namespace Zipvale.Framework;

/// <summary>A command that can be undone.</summary>
public interface ICommand : IDisposable
{
    void Execute();
    void Revert();
}

/// <summary>
/// A command whose work goes on after <see cref="ICommand.Execute"/> returned, and that raises an event at its end.
/// </summary>
public interface IAsyncCommand : ICommand
{
    event Action<IAsyncCommand>? Executed;
    event Action<IAsyncCommand>? Reverted;
}
