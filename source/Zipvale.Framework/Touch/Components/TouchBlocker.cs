using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Keeps touches on its collider from all handlers of a lower priority, even those in front of it, and from those of
/// the same priority behind it.
/// </summary>
public class TouchBlocker : Component
{
    internal TouchPriority Priority = TouchPriority.Interface6;

    public BlockingComponent? BlockingComponent { get; private set; }

    protected override void Start()
    {
        base.Start();
        BlockingComponent = new BlockingComponent(this);
        BlockingComponent.RegisterTouchComponent(Priority);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        BlockingComponent?.UnregisterTouchComponent();
        BlockingComponent = null;
    }
}
