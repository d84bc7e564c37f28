using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Raises an event asset from a scene.</summary>
public abstract class ScriptableEventInvoker<T> : Component
{
    internal ScriptableEvent<T>? _event;

    public void Invoke(T arguments)
    {
        if (_event != null)
        {
            _event.Invoke(arguments);
        }
    }
}
