using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Claims and ignores every touch, so that nothing behind is touched.</summary>
public sealed class BlockingComponent : BaseTouchComponent
{
    public BlockingComponent(Component owner)
        : base(owner, swallowsTouches: true) => TouchHandler.HandleMultipleTouch = true;

    public override bool FingerBegin(TouchEvent evt) => true;

    public override void FingerMove(TouchEvent evt) { }

    public override void FingerEnd(TouchEvent evt) { }

    public override void FingerCancel(TouchEvent evt) { }
}
