using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Maps shared assets to their private copies.</summary>
public interface IInstanceCache<T>
    where T : EngineObject
{
    IReadOnlyCollection<T> Instances { get; }
    T? GetAsset(T instance);
    T GetInstance(T asset);
}

/// <summary>Creates one private copy of each shared asset, and destroys the copies when it is disposed.</summary>
[NotStored]
public sealed class InstanceCache<T> : IInstanceCache<T>, IDisposable
    where T : EngineObject
{
    private readonly Dictionary<T, T> _assetsByInstance = [];
    private readonly Dictionary<T, T> _instancesByAsset = [];
    private bool _isDisposed;

    /// <summary>The copies made so far.</summary>
    public IReadOnlyCollection<T> Instances => _instancesByAsset.Values;

    /// <summary>The asset from which a copy was made; null when the copy is not from this cache.</summary>
    public T? GetAsset(T instance)
    {
        ArgumentNullException.ThrowIfNull(instance.OrNull(), nameof(instance));
        return _assetsByInstance.GetValueOrDefault(instance);
    }

    /// <summary>The copy of an asset, created on first use.</summary>
    public T GetInstance(T asset)
    {
        ArgumentNullException.ThrowIfNull(asset.OrNull(), nameof(asset));
        if (!_instancesByAsset.TryGetValue(asset, out var instance))
        {
            instance = (T)asset.Clone();
            _assetsByInstance.Add(instance, asset);
            _instancesByAsset.Add(asset, instance);
        }

        return instance;
    }

    public void Dispose()
    {
        if (_isDisposed)
        {
            throw new ObjectDisposedException(nameof(InstanceCache<>));
        }

        _isDisposed = true;
        foreach (var instance in _instancesByAsset.Values)
        {
            EngineObject.Destroy(instance);
        }

        _assetsByInstance.Clear();
        _instancesByAsset.Clear();
    }
}
