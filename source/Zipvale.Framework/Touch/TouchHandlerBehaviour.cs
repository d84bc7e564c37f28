using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Notifies listeners, set in the scene or by code, of touches on its object.</summary>
public sealed class TouchHandlerBehaviour : Component, ITouchHandler
{
    internal TouchHandler _handler = new();
    internal List<Action<ITouchHandler, TouchEvent>> _started = [];
    internal List<Action<ITouchHandler, TouchEvent>> _moved = [];
    internal List<Action<ITouchHandler, TouchEvent>> _ended = [];
    internal List<Action<ITouchHandler, TouchEvent>> _cancelled = [];

    public event Action<ITouchHandler, TouchEvent>? TouchStarted;
    public event Action<ITouchHandler, TouchEvent>? TouchMoved;
    public event Action<ITouchHandler, TouchEvent>? TouchEnded;
    public event Action<ITouchHandler, TouchEvent>? TouchCancelled;

    /// <summary>Decides which touches are taken; the others go on to what lies behind.</summary>
    public Predicate<TouchEvent>? Filter { get; set; }

    public SceneObject? Owner => IsDestroyed ? null : SceneObject;

    public bool FingerBegin(TouchEvent evt)
    {
        if (Filter?.Invoke(evt) == false)
        {
            return false;
        }

        Notify(_started, TouchStarted, evt);
        return true;
    }

    public void FingerCancel(TouchEvent evt) => Notify(_cancelled, TouchCancelled, evt);

    public void FingerEnd(TouchEvent evt) => Notify(_ended, TouchEnded, evt);

    public void FingerMove(TouchEvent evt) => Notify(_moved, TouchMoved, evt);

    protected override void OnCreate()
    {
        base.OnCreate();
        _handler.Delegate = this;
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        TouchManager.Instance.AddTouchHandler(_handler);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (!TouchManager.IsInstanceNull)
        {
            TouchManager.Instance.RemoveTouchHandler(_handler);
        }
    }

    private void Notify(
        List<Action<ITouchHandler, TouchEvent>> listeners,
        Action<ITouchHandler, TouchEvent>? others,
        TouchEvent evt
    )
    {
        foreach (var listener in listeners)
        {
            listener(this, evt);
        }

        others?.Invoke(this, evt);
    }
}
