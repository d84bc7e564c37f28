namespace Zipvale.Engine;

/// <summary>The program cannot start. The message is one plain sentence, printed on the terminal.</summary>
public sealed class StartFailure(string sentence) : Exception(sentence);
