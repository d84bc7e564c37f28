using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shields whatever lies behind its collider from touches.</summary>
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
