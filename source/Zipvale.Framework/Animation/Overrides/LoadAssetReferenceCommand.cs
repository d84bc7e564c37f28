using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Loads an asset; reverting releases it, also while it is still loading.</summary>
public class LoadAssetReferenceCommand<T>(AssetReference<T> assetReference) : IAsyncCommand
    where T : EngineObject
{
    private ResourceRequest<T>? _load;

    /// <summary>
    /// Raised when the load has succeeded or failed; within <see cref="Execute"/> if it had already ended before.
    /// </summary>
    public event Action<IAsyncCommand>? Executed;
    public event Action<IAsyncCommand>? Reverted;

    public AssetReference<T> AssetReference { get; } =
        assetReference ?? throw new ArgumentNullException(nameof(assetReference));

    /// <summary>Null while it loads, and when the load has failed.</summary>
    public T? Asset => _load?.Asset;

    public virtual void Execute()
    {
        _load?.Completed -= OnLoadCompleted;
        _load = AssetReference.LoadAsync();
        _load.Completed += OnLoadCompleted;
    }

    public virtual void Revert()
    {
        Release();
        Reverted?.Invoke(this);
    }

    public virtual void Dispose()
    {
        Executed = Reverted = null;
        Release();
        GC.SuppressFinalize(this);
    }

    private void OnLoadCompleted(AsyncOperation handle) => Executed?.Invoke(this);

    private void Release()
    {
        if (_load is null)
        {
            return;
        }

        _load.Completed -= OnLoadCompleted;
        _load = null;
        AssetReference.Release();
    }
}
