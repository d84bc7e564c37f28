using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Connects a widget to the <see cref="TouchManager"/>. The widget creates and registers this component, and must
/// unregister it when the widget is destroyed.
/// </summary>
public abstract class BaseTouchComponent : ITouchHandler
{
    private readonly Component _widget;

    /// <param name="owner">The widget, which must be a scene component. Touches on its object are passed to it.</param>
    protected BaseTouchComponent(object owner, bool swallowsTouches)
    {
        _widget = (Component)owner;
        Owner = _widget.SceneObject;
        TouchHandler = new TouchHandler { Delegate = this, SwallowsTouches = swallowsTouches };
    }

    public SceneObject? Owner { get; set; }

    internal bool IsWidgetDestroyed => _widget.IsDestroyed;

    protected TouchHandler TouchHandler { get; }

    public TouchHandler GetTouchHandler() => TouchHandler;

    /// <summary>Does nothing while there is no <see cref="TouchManager"/>.</summary>
    public void RegisterTouchComponent(TouchPriority priority = TouchHandler.DefaultPriority)
    {
        TouchHandler.Priority = priority;
        if (!TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.AddTouchHandler(TouchHandler);
        }
    }

    public void UnregisterTouchComponent()
    {
        if (!TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.RemoveTouchHandler(TouchHandler);
        }
    }

    public abstract bool FingerBegin(TouchEvent evt);
    public abstract void FingerCancel(TouchEvent evt);
    public abstract void FingerEnd(TouchEvent evt);
    public abstract void FingerMove(TouchEvent evt);

    private protected static T Require<T>(object owner, string component)
        where T : class =>
        owner as T
        ?? throw new ArgumentException(
            $"The owner must implement {typeof(T).Name} to use a {component}: {owner}",
            nameof(owner)
        );
}
