namespace Zipvale.Engine;

/// <summary>A file of the program is missing or damaged. The log shows the message alone, since it says all.</summary>
public sealed class MissingResourceException(string path)
    : Exception($"{path} is missing or damaged, and the game needs it.");
