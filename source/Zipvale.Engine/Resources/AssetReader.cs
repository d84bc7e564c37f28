namespace Zipvale.Engine;

/// <summary>
/// Reads one kind of asset from files. <see cref="Read"/> may run on any thread; the function that it returns creates
/// the asset on the main thread.
/// </summary>
public sealed record AssetReader(string[] Extensions, Func<string, Func<EngineObject>> Read);
