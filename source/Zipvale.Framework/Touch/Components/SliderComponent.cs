namespace Zipvale.Framework;

/// <summary>Passes one finger at a time on to an <see cref="ITouchable"/>. Kept for other games.</summary>
public sealed class SliderComponent(object owner) : BaseTouchComponent(owner, swallowsTouches: true)
{
    private readonly ITouchable _owner = Require<ITouchable>(owner, nameof(SliderComponent));

    public override bool FingerBegin(TouchEvent evt) =>
        TouchHandler.ClaimedTouches.Count == 0 && _owner.OnTouchBegan(evt);

    public override void FingerMove(TouchEvent evt) => _owner.OnTouchMoved(evt);

    public override void FingerEnd(TouchEvent evt) => _owner.OnTouchEnded(evt);

    public override void FingerCancel(TouchEvent evt) => _owner.OnTouchEnded(evt);
}
