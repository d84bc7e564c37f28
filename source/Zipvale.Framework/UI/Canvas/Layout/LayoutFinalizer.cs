/*
 * Waits for a layout pass to complete, then switches off the layout components chosen by a mask,
 * on its own object, its descendants or both. The signal comes from a CanvasElementEvents on the
 * same object, which is added if absent and listened to only while this component is active. The
 * listener stays attached after the first pass, so a later pass disables again whatever was
 * enabled or added in between.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Kinds of layout components.</summary>
[Flags]
public enum LayoutComponentMask
{
    AspectFitter = 1,

    /// <summary>Has no effect: a canvas must keep adapting to its window.</summary>
    CanvasScaling = 2,
    ContentFitter = 4,
    LayoutItem = 8,
    LayoutContainer = 16,
    /// <summary>
    /// Contains the bit of each kind above, so it matches them all.
    /// </summary>
    Default = int.MaxValue,
}

/// <summary>Freezes a layout once it is computed, by disabling its components.</summary>
public sealed class LayoutFinalizer : CanvasBehaviour
{
    internal LayoutComponentMask _componentsMask = LayoutComponentMask.Default;
    internal bool _includeChildren;
    internal bool _includeSelf = true;

    private CanvasElementEvents _events = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _events = SceneObject.GetOrAddComponent<CanvasElementEvents>();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _events.LayoutCompleted += OnLayoutCompleted;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _events.LayoutCompleted -= OnLayoutCompleted;
    }

    public static void SetBehavioursEnabled<T>(SceneObject root, bool isEnabled, bool includeChildren, bool includeSelf)
        where T : Component
    {
        using var found = TemporaryList<T>.Rent();
        if (includeChildren)
        {
            root.GetComponentsInChildren(found.Items, includeInactive: true);
        }
        else
        {
            // These components all sit on the root itself, so with includeSelf false nothing
            // changes on this path.
            root.GetComponents(found.Items);
        }

        foreach (var component in found.Items)
        {
            if (includeSelf || component.SceneObject != root)
            {
                component.IsEnabled = isEnabled;
            }
        }
    }

    private void OnLayoutCompleted()
    {
        Disable<AspectFitter>(LayoutComponentMask.AspectFitter);
        Disable<SizeFitter>(LayoutComponentMask.ContentFitter);
        Disable<LayoutElement>(LayoutComponentMask.LayoutItem);
        Disable<LayoutGroup>(LayoutComponentMask.LayoutContainer);
    }

    private void Disable<T>(LayoutComponentMask kind)
        where T : Component
    {
        // A mask of 5 combines 1 and 4: it matches AspectFitter and ContentFitter, while 5 & 8 is
        // 0, so LayoutItem is skipped.
        if ((_componentsMask & kind) != 0)
        {
            SetBehavioursEnabled<T>(SceneObject, false, _includeChildren, _includeSelf);
        }
    }
}
