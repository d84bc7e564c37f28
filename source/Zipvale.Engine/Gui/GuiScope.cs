namespace Zipvale.Engine;

/// <summary>Closes a window, or a part of one, at the end of a `using`.</summary>
public readonly ref struct GuiScope
{
    private readonly Action _end;

    internal GuiScope(Action end) => _end = end;

    public void Dispose() => _end();
}
