namespace Zipvale.Framework;

/// <summary>An event that is held for later. The parameters are the caller's own table.</summary>
public sealed record QueuedEvent(string EventName, IDictionary<string, string>? Parameters);
