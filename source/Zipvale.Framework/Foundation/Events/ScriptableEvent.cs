using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A data asset that is an event: it decouples the code that raises it from its listeners.</summary>
public abstract class ScriptableEvent : DataAsset
{
    public abstract void Invoke();
}

/// <summary>An event asset that passes an argument on.</summary>
public class ScriptableEvent<T> : ScriptableEvent
{
    public event Action<T>? Invoked;

    /// <summary>Raises the event with the type's default value.</summary>
    public override void Invoke() => Invoke(default!);

    public virtual void Invoke(T arguments) => Invoked?.Invoke(arguments);
}
