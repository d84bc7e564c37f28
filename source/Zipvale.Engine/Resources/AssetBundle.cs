namespace Zipvale.Engine;

/// <summary>Assets that came together in one folder, found by their file names.</summary>
public sealed class AssetBundle(string folder) : EngineObject
{
    public bool Contains(string name) => Resources.Exists($"{folder}/{name}");

    public T? Load<T>(string name)
        where T : EngineObject => Resources.Load<T>($"{folder}/{name}");
}
