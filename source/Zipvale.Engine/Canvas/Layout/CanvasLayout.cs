namespace Zipvale.Engine;

/// <summary>
/// Lays out trees of rectangles: widths are measured from the leaves up and assigned from the root down, then heights.
/// A tree is laid out only after a change: at the end of the frame's updates, or immediately on request.
/// </summary>
public static class CanvasLayout
{
    /// <summary>
    /// The limit of passes in a frame, since a pass may request another. Further ones wait for the next frame.
    /// </summary>
    private const int MaxPasses = 4;

    private static readonly List<RectTransform> s_pending = [];
    private static readonly List<ILayoutListener> s_listeners = [];
    private static bool s_isArranging;
    private static bool s_isRunning;

    /// <summary>How many passes there have been.</summary>
    public static int PassCount { get; private set; }

    /// <summary>Adds a listener, and requests a pass so that it is called soon.</summary>
    public static void Register(ILayoutListener listener)
    {
        if (!s_listeners.Contains(listener))
        {
            s_listeners.Add(listener);
        }

        if (listener.Transform is RectTransform rect)
        {
            Mark(rect);
        }
    }

    public static void Unregister(ILayoutListener listener) => s_listeners.Remove(listener);

    /// <summary>Requests a pass over the whole tree that a rectangle belongs to.</summary>
    public static void Mark(RectTransform rect)
    {
        var root = RootOf(rect);
        if (root.SceneObject.IsActive && !s_pending.Contains(root))
        {
            s_pending.Add(root);
        }
    }

    /// <summary>Lays out a rectangle and all below it now; listeners are not called.</summary>
    public static void RebuildNow(RectTransform rect)
    {
        var wasArranging = s_isArranging;
        s_isArranging = true;
        PassCount++;
        try
        {
            Measure(rect, Axis.Horizontal, isAsked: true);
            Arrange(rect, Axis.Horizontal);
            Measure(rect, Axis.Vertical, isAsked: true);
            Arrange(rect, Axis.Vertical);
        }
        finally
        {
            s_isArranging = wasArranging;
        }
    }

    /// <summary>The size that a rectangle requested in the last pass.</summary>
    public static LayoutSize Wanted(RectTransform rect, Axis axis) =>
        axis == Axis.Horizontal ? rect.Wanted.Width : rect.Wanted.Height;

    /// <summary>Requests a pass after a change to the children of a rectangle, if it arranges them.</summary>
    internal static void MarkArranged(RectTransform? rect)
    {
        if (rect != null && HasController(rect))
        {
            Mark(rect);
        }
    }

    /// <summary>
    /// Call this when a rectangle needs another size than before: schedules a layout pass for it and its parent.
    /// </summary>
    internal static void MarkMeasured(RectTransform rect)
    {
        MarkArranged(rect);
        MarkArranged(rect.Parent as RectTransform);
    }

    internal static void MarkResized(RectTransform rect)
    {
        if (!s_isArranging)
        {
            MarkMeasured(rect);
        }
    }

    internal static void RunPending()
    {
        if (s_isRunning)
        {
            return;
        }

        s_isRunning = true;
        for (var pass = 0; pass < MaxPasses && s_pending.Count > 0; pass++)
        {
            using var roots = TemporaryList<RectTransform>.Of(s_pending);
            s_pending.Clear();
            foreach (var root in roots.Items)
            {
                if (root != null && root.SceneObject.IsActive)
                {
                    Run(root);
                }
            }
        }

        s_isRunning = false;
    }

    private static void Run(RectTransform root)
    {
        Notify(root, static listener => listener.Rebuild(LayoutPhase.BeforeLayout));
        try
        {
            RebuildNow(root);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, root);
        }

        Notify(root, static listener => listener.Rebuild(LayoutPhase.AfterLayout));
        Notify(root, static listener => listener.LayoutComplete());
        Notify(root, static listener => listener.GraphicUpdateComplete());
    }

    private static void Notify(RectTransform root, Action<ILayoutListener> call)
    {
        using var listeners = TemporaryList<ILayoutListener>.Of(s_listeners);
        foreach (var listener in listeners.Items)
        {
            try
            {
                if (s_listeners.Contains(listener) && listener.Transform is RectTransform rect && RootOf(rect) == root)
                {
                    call(listener);
                }
            }
            catch (Exception exception)
            {
                Log.Exception(exception, listener as EngineObject);
            }
        }
    }

    /// <summary>
    /// Measures the sizes that a rectangle and those below it request. The largest size requested by any component of
    /// an object applies, unless a layout element overrides it.
    /// </summary>
    /// <param name="isAsked">False if the parent has no layout, and so does not need the requested size.</param>
    private static void Measure(RectTransform rect, Axis axis, bool isAsked)
    {
        var hasController = HasController(rect);
        for (var i = 0; i < rect.ChildCount; i++)
        {
            if (rect.GetChild(i) is RectTransform { SceneObject.IsActive: true } child)
            {
                Measure(child, axis, hasController);
            }
        }

        var (size, overruling) = (default(LayoutSize), new LayoutSize(-1, -1, -1));
        var owner = rect.SceneObject;
        for (var i = 1; i < owner.ComponentCount && (isAsked || hasController); i++)
        {
            if (owner.GetComponentAt(i) is { IsActiveAndEnabled: true } and ILayoutSource source)
            {
                ref var sum = ref source is LayoutElement ? ref overruling : ref size;
                var wish = source.Measure(axis);
                sum = new LayoutSize(
                    MathF.Max(sum.Least, wish.Least),
                    MathF.Max(sum.Preferred, wish.Preferred),
                    MathF.Max(sum.Flexible, wish.Flexible)
                );
            }
        }

        // The preferred size of a layout element may be less than the content needs: that is how elements collapse.
        var preferred = overruling.Preferred >= 0 ? overruling.Preferred : size.Preferred;
        var least = overruling.Least >= 0 ? overruling.Least : MathF.Min(size.Least, preferred);
        (axis == Axis.Horizontal ? ref rect.Wanted.Width : ref rect.Wanted.Height) = new LayoutSize(
            least,
            MathF.Max(least, preferred),
            overruling.Flexible >= 0 ? overruling.Flexible : size.Flexible
        );
    }

    private static void Arrange(RectTransform rect, Axis axis)
    {
        // Fitters run first, because a group distributes the space that they have made.
        ArrangeOwn(rect.SceneObject, axis, areGroups: false);
        ArrangeOwn(rect.SceneObject, axis, areGroups: true);
        for (var i = 0; i < rect.ChildCount; i++)
        {
            if (rect.GetChild(i) is RectTransform { SceneObject.IsActive: true } child)
            {
                Arrange(child, axis);
            }
        }
    }

    private static void ArrangeOwn(SceneObject owner, Axis axis, bool areGroups)
    {
        for (var i = 1; i < owner.ComponentCount; i++)
        {
            if (
                owner.GetComponentAt(i) is LayoutController { IsActiveAndEnabled: true } controller
                && controller is LayoutGroup == areGroups
            )
            {
                controller.Arrange(axis);
            }
        }
    }

    private static bool HasController(RectTransform rect)
    {
        var owner = rect.SceneObject;
        for (var i = 1; i < owner.ComponentCount; i++)
        {
            if (owner.GetComponentAt(i) is LayoutController { IsActiveAndEnabled: true })
            {
                return true;
            }
        }

        return false;
    }

    private static RectTransform RootOf(RectTransform rect) =>
        rect.Parent is RectTransform parent ? RootOf(parent) : rect;
}
