namespace Zipvale.Engine;

/// <summary>A reference to an asset that is loaded when needed and released afterwards.</summary>
/// <param name="id">The asset's resource path.</param>
public class AssetReference<T>(string id)
    where T : EngineObject
{
    public string Id { get; } = id;

    /// <summary>The load that was started, or null.</summary>
    public ResourceRequest<T>? Load { get; private set; }

    public T? Asset => Load?.Asset;

    public ResourceRequest<T> LoadAsync() => Load ??= Resources.LoadAsync<T>(Id);

    /// <summary>
    /// Releases the asset, which then stays in memory only while something else uses it. A load that is still running
    /// is not stopped, and its asset stays in the cache.
    /// </summary>
    public void Release()
    {
        if (Asset.OrNull() is { } asset)
        {
            Resources.Unload(asset);
        }

        Load = null;
    }
}
