namespace Zipvale.Framework;

/// <summary>A queued event. The parameters are the caller's own table.</summary>
public sealed record QueuedEvent(string EventName, IDictionary<string, string>? Parameters);
