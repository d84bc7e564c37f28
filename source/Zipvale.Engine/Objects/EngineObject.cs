namespace Zipvale.Engine;

/// <summary>
/// Base of everything that the engine creates and destroys: scene objects, components, assets. A destroyed object
/// equals null, and most uses of it raise <see cref="DestroyedObjectException"/>. Simple properties, such as a
/// position, are not checked.
/// </summary>
public abstract class EngineObject
{
    private static int s_lastId;

    private string _name = "";

    /// <summary>A unique id within this run.</summary>
    public int InstanceId { get; } = Interlocked.Increment(ref s_lastId);

    public bool IsDestroyed { get; private set; }

    public virtual string Name
    {
        get => _name;
        set => _name = value;
    }

    /// <summary>Sets the object's own name, even where <see cref="Name"/> is that of another object.</summary>
    internal void SetOwnName(string name) => _name = name;

    /// <summary>Destroys at the end of the frame; until then the object stays usable. Ignores null.</summary>
    public static void Destroy(EngineObject? target)
    {
        if (target != null)
        {
            Destruction.Schedule(target);
        }
    }

    /// <summary>Destroys at once, with everything on and below the object.</summary>
    public static void DestroyNow(EngineObject? target)
    {
        if (target != null)
        {
            target.DestroySelf();
        }
    }

    /// <summary>Returns a copy of the same kind with the same values; throws if this kind cannot be copied.</summary>
    public virtual EngineObject Clone() => throw new NotSupportedException($"{this} cannot be copied.");

    /// <summary>Ends the object's life. Overrides run the hooks and then call <see cref="MarkDestroyed"/>.</summary>
    internal virtual void DestroySelf() => MarkDestroyed();

    private protected void MarkDestroyed() => IsDestroyed = true;

    private protected void ThrowIfDestroyed()
    {
        if (IsDestroyed)
        {
            throw new DestroyedObjectException(this);
        }
    }

    public static bool operator ==(EngineObject? left, EngineObject? right) =>
        ReferenceEquals(left, right) || (left is null || left.IsDestroyed) && (right is null || right.IsDestroyed);

    public static bool operator !=(EngineObject? left, EngineObject? right) => !(left == right);

    /// <summary>Compares by reference, so that a destroyed object stays a valid dictionary key.</summary>
    public sealed override bool Equals(object? obj) => ReferenceEquals(this, obj);

    public sealed override int GetHashCode() => InstanceId;

    public override string ToString() => $"{Name} ({GetType().Name})";
}

public static class EngineObjectExtensions
{
    /// <summary>The object itself while it lives, otherwise null: makes `?.` and `??` safe on engine objects.</summary>
    public static T? OrNull<T>(this T? self)
        where T : EngineObject => self == null ? null : self;
}

/// <summary>Raised when a destroyed object is used.</summary>
public sealed class DestroyedObjectException(EngineObject destroyed)
    : InvalidOperationException($"{destroyed} has been destroyed and cannot be used any more.")
{
    public EngineObject Destroyed { get; } = destroyed;
}
