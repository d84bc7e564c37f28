namespace Zipvale.Framework;

public enum TouchableComponentState
{
    TouchBegan = 0,
    TouchMoved = 1,
    TouchEnded = 2,
    TouchCancel = 3,
}

/// <summary>Passes fingers on to an <see cref="ITouchable"/>; a cancelled touch reaches it as an end.</summary>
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

    /// <summary>Notifies only once for the same finger, but again for another one that is still held.</summary>
    private void Finish(TouchEvent evt, TouchableComponentState state, TouchableComponentState unless)
    {
        if (TouchComponentState != unless || _lastFingerGone != evt.FingerId)
        {
            (TouchComponentState, _lastFingerGone) = (state, evt.FingerId);
            _owner.OnTouchEnded(evt);
        }
    }
}
