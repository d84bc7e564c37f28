/*
 * Keeps a screen's navigation links in step with its layout. Initialize computes them once through
 * the subclass's UpdateNavigationLinks and then subscribes that method to the layout events;
 * destruction unsubscribes it.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Base of a screen's rules for the arrow keys, which are applied again after every layout pass.</summary>
public abstract class NavigationLayout : Component
{
    protected CanvasElementEvents? CanvasElementEvents { get; private set; }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ClearCanvasElementEvents();
    }

    public abstract void UpdateNavigationLinks();

    public virtual void Initialize(CanvasElementEvents? canvasElementEvents)
    {
        // Has to come before the property changes, or the previous source would keep calling this
        // object.
        ClearCanvasElementEvents();
        CanvasElementEvents = canvasElementEvents;
        UpdateNavigationLinks();
        SetupCanvasElementEvents();
    }

    /// <summary>
    /// Each call adds the handlers again, so a second call without ClearCanvasElementEvents in
    /// between makes every event update the links twice.
    /// </summary>
    public void SetupCanvasElementEvents()
    {
        if (CanvasElementEvents != null)
        {
            CanvasElementEvents.LayoutCompleted += UpdateNavigationLinks;
            CanvasElementEvents.Rebuilt += UpdateNavigationLinks;
        }
    }

    public void ClearCanvasElementEvents()
    {
        if (CanvasElementEvents != null)
        {
            CanvasElementEvents.LayoutCompleted -= UpdateNavigationLinks;
            CanvasElementEvents.Rebuilt -= UpdateNavigationLinks;
        }
    }
}
