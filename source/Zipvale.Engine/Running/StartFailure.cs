namespace Zipvale.Engine;

/// <summary>An error that ends the program. The message is one plain sentence, printed on the terminal.</summary>
public sealed class StartFailure(string sentence) : Exception(sentence);
