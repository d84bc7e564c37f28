namespace Zipvale.Engine;

/// <summary>A Java call failed, or the class or member does not exist.</summary>
public sealed class JavaException(string message, Exception? inner = null) : Exception(message, inner);
