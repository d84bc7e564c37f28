namespace Zipvale.Engine;

/// <summary>A call to the device's own side failed, or there is nothing there to call.</summary>
public sealed class JavaException(string message, Exception? inner = null) : Exception(message, inner);
