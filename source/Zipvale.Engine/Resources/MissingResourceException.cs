namespace Zipvale.Engine;

/// <summary>A file of the program is missing or damaged. The log shows the message without a stack trace.</summary>
public sealed class MissingResourceException(string path)
    : Exception($"{path} is missing or damaged, and the game needs it.");
