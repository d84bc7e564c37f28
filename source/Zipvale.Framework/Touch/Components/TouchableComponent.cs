namespace Zipvale.Framework;

public enum TouchableComponentState
{
    TouchBegan = 0,
    TouchMoved = 1,
    TouchEnded = 2,
    TouchCancel = 3,
}

/// <summary>Passes touches on to an <see cref="ITouchable"/>, for which a cancelled touch simply ends.</summary>
public sealed class TouchableComponent(object owner, bool swallowsTouches) : BaseTouchComponent(owner, swallowsTouches)
{
    public TouchableComponentState TouchComponentState = TouchableComponentState.TouchCancel;

    private readonly ITouchable _owner = Require<ITouchable>(owner, nameof(TouchableComponent));
    private int? _lastFingerGone;

    public override bool FingerBegin(TouchEvent evt)
    {
        TouchComponentState = TouchableComponentState.TouchBegan;
        return _owner.OnTouchBegan(evt);
    }

    public override void FingerMove(TouchEvent evt)
    {
        TouchComponentState = TouchableComponentState.TouchMoved;
        _owner.OnTouchMoved(evt);
    }

    public override void FingerEnd(TouchEvent evt) =>
        Finish(evt, TouchableComponentState.TouchEnded, unless: TouchableComponentState.TouchCancel);

    public override void FingerCancel(TouchEvent evt) =>
        Finish(evt, TouchableComponentState.TouchCancel, unless: TouchableComponentState.TouchEnded);

    /// <summary>Notifies the owner once for each finger, even if its touch is both ended and cancelled.</summary>
    private void Finish(TouchEvent evt, TouchableComponentState state, TouchableComponentState unless)
    {
        if (TouchComponentState != unless || _lastFingerGone != evt.FingerId)
        {
            (TouchComponentState, _lastFingerGone) = (state, evt.FingerId);
            _owner.OnTouchEnded(evt);
        }
    }
}
