using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps unused objects for reuse. The last one returned is reused first.
/// </summary>
[NotStored]
public class Pool<T>
{
    private readonly Stack<T> _instances = new();
    private readonly Func<T> _factoryFunction;

    /// <summary>Without a factory the pool returns default values.</summary>
    public Pool(
        Func<T>? factoryFunction = null,
        Action<T>? actionOnCreate = null,
        Action<T>? actionOnGet = null,
        Action<T>? actionOnRelease = null
    )
    {
        _factoryFunction = factoryFunction ?? (static () => default!);
        ActionOnCreate = actionOnCreate;
        ActionOnGet = actionOnGet;
        ActionOnRelease = actionOnRelease;
    }

    public event Action<T>? ActionOnCreate;
    public event Action<T>? ActionOnGet;
    public event Action<T>? ActionOnRelease;

    /// <summary>The number of objects that the pool has created, including those it no longer holds.</summary>
    public int CountAll { get; private set; }

    public int CountActive => CountAll - CountInactive;

    public int CountInactive => _instances.Count;

    /// <summary>Creates an object and adds it to the pool.</summary>
    public void Create()
    {
        var instance = _factoryFunction();
        _instances.Push(instance);
        CountAll++;
        ActionOnCreate?.Invoke(instance);
    }

    public T Get()
    {
        if (!HasUnused())
        {
            Create();
        }

        var instance = _instances.Pop();
        ActionOnGet?.Invoke(instance);
        return instance;
    }

    /// <summary>Takes objects from the pool. Null objects are left out, so there can be fewer than `count`.</summary>
    public T[] Get(int count)
    {
        var instances = new List<T>(Math.Max(count, 0));
        for (var i = 0; i < count; i++)
        {
            if (Get() is { } instance)
            {
                instances.Add(instance);
            }
        }

        return [.. instances];
    }

    /// <summary>
    /// Returns an object to the pool, also one that the pool did not create. A destroyed object is ignored.
    /// </summary>
    public void Release(T? instance)
    {
        if (instance is null or EngineObject { IsDestroyed: true })
        {
            return;
        }

        if (_instances.TryPeek(out var last) && ReferenceEquals(last, instance))
        {
            throw new InvalidOperationException("Attempted to release an object that is already released to Pool.");
        }

        ActionOnRelease?.Invoke(instance);
        _instances.Push(instance);
    }

    public void Release(IEnumerable<T> instances)
    {
        foreach (var instance in instances)
        {
            Release(instance);
        }
    }

    /// <summary>Creates objects until `count` of them are available.</summary>
    public void Fill(int count)
    {
        using var taken = TemporaryList<T>.Rent();
        for (var i = 0; i < count; i++)
        {
            taken.Items.Add(Get());
        }

        Release(taken.Items);
    }

    /// <summary>Removes the unused objects from the pool without destroying them.</summary>
    public void Clear() => _instances.Clear();

    /// <summary>Whether an unused object can be taken. Removes those that were destroyed in the pool.</summary>
    internal bool HasUnused()
    {
        while (_instances.TryPeek(out var last) && last is EngineObject { IsDestroyed: true })
        {
            _instances.Pop();
        }

        return _instances.Count > 0;
    }
}
