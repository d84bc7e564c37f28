namespace Zipvale.Framework;

/// <summary>Notifies an <see cref="ITappable"/> as soon as a finger comes down. Kept for other games.</summary>
public sealed class TappableComponent(object owner) : BaseTouchComponent(owner, swallowsTouches: true)
{
    private readonly ITappable _owner = Require<ITappable>(owner, nameof(TappableComponent));

    public override bool FingerBegin(TouchEvent evt) => _owner.OnTapped(evt);

    public override void FingerMove(TouchEvent evt) { }

    public override void FingerEnd(TouchEvent evt) { }

    public override void FingerCancel(TouchEvent evt) { }
}
