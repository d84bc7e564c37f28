namespace Zipvale.Engine;

/// <summary>An error that ends the program. The message is one plain sentence, printed on the terminal.</summary>
public sealed class StartFailure(string sentence) : Exception(sentence)
{
    /// <summary>
    /// Whether the game had been started a moment before, as by a double click on a pinned icon. Nobody needs a message
    /// box then.
    /// </summary>
    public bool IsSecondClick { get; init; }
}
