using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Raises events at every layout pass of its canvas while it is active.</summary>
public sealed class CanvasElementEvents : CanvasBehaviour, ILayoutListener
{
    public event Action? GraphicUpdateCompleted;

    public event Action? LayoutCompleted;

    /// <summary>Raised once for each phase of a layout pass.</summary>
    public event Action? Rebuilt;

    protected override void OnActivated()
    {
        base.OnActivated();
        CanvasLayout.Register(this);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        CanvasLayout.Unregister(this);
    }

    /// <summary>Lays out its rectangle now; the events follow with the next pass.</summary>
    public void ForceRebuild()
    {
        if (Transform is RectTransform rect)
        {
            CanvasLayout.RebuildNow(rect);
            CanvasLayout.Mark(rect);
        }
    }

    public void Rebuild(LayoutPhase phase) => Listeners.Notify(Rebuilt);

    public void LayoutComplete() => Listeners.Notify(LayoutCompleted);

    public void GraphicUpdateComplete() => Listeners.Notify(GraphicUpdateCompleted);
}
