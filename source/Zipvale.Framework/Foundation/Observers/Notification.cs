namespace Zipvale.Framework;

/// <summary>A keyed message that a subject can send as the argument of a notification.</summary>
public readonly struct Notification(string key, object?[] parameters)
{
    public readonly string Key = key;
    public readonly object?[] Args = parameters;
}
