namespace Zipvale.Engine;

/// <summary>The program cannot start. The message is one plain sentence for the person at the terminal.</summary>
public sealed class StartFailure(string sentence) : Exception(sentence);
