namespace Zipvale.Engine;

/// <summary>
/// Reads one kind of asset from files. The first half may run on any thread; what it returns makes the asset on the
/// main thread.
/// </summary>
public sealed record AssetReader(string[] Extensions, Func<string, Func<EngineObject>> Read);
