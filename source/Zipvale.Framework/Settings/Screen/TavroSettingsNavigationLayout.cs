/*
 * Links the controls of neighbouring row groups, so that the selection can cross from one group to
 * the next. UpdateNavigationLinks picks out the active groups, lets each link its own controls and
 * then fills the directions left empty. It runs again whenever an expandable element found by
 * Initialize opens or closes. FindNavigationGroups only replaces the list of groups; the links
 * change at the next UpdateNavigationLinks.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Lets the arrow keys move the selection from one group of rows to the next, and sideways out of the list.
/// </summary>
public sealed class TavroSettingsNavigationLayout : NavigationLayout
{
    /// <summary>From top to bottom.</summary>
    internal NavigationGroup[] _navigationGroups = [];
    internal Selectable? _leftNavigationSelectable;
    internal Selectable? _rightNavigationSelectable;

    private readonly List<NavigationGroup> _activeNavigationGroups = [];
    private List<TUIExpandableLayoutElement> _expandleElements = [];

    protected override void Start()
    {
        base.Start();
        Initialize(GetComponent<CanvasElementEvents>());
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ForgetElements();
    }

    /// <summary>Call this after adding rows.</summary>
    public void FindNavigationGroups() =>
        _navigationGroups = [.. SceneObject.GetComponentsInChildren<NavigationGroup>(includeInactive: true)];

    public override void Initialize(CanvasElementEvents? canvasElementEvents)
    {
        base.Initialize(canvasElementEvents);
        // Unsubscribes from the elements of an earlier call, which would otherwise update the
        // links twice for one opening.
        ForgetElements();
        _expandleElements = SceneObject.GetComponentsInChildren<TUIExpandableLayoutElement>();
        foreach (var element in _expandleElements)
        {
            element.Opened += UpdateNavigationLinks;
            element.Closed += UpdateNavigationLinks;
        }
    }

    public override void UpdateNavigationLinks()
    {
        _activeNavigationGroups.Clear();
        // Inactive groups are dropped here, so that index - 1 and index + 1 below mean the nearest
        // active neighbours.
        _activeNavigationGroups.AddRange(
            _navigationGroups.Where(static group => group != null && group.SceneObject.IsActive)
        );
        // The groups go first, because the loop below keeps the links it finds and fills only the
        // missing ones.
        _activeNavigationGroups.ForEach(static group => group.UpdateNavigationLinks());
        foreach (var (index, group) in _activeNavigationGroups.Index())
        {
            foreach (var control in group.Selectables)
            {
                var links = control.Navigation;
                control.Navigation = links with
                {
                    Up = links.Up.OrNull() ?? Nearest(control, index - 1),
                    Down = links.Down.OrNull() ?? Nearest(control, index + 1),
                    Left = links.Left.OrNull() ?? _leftNavigationSelectable,
                    Right = links.Right.OrNull() ?? _rightNavigationSelectable,
                };
            }
        }
    }

    /// <summary>
    /// Gives null beyond either end: for the first group, index - 1 is -1, so Up stays empty unless
    /// it was already linked.
    /// </summary>
    private Selectable? Nearest(Selectable control, int group) =>
        group >= 0 && group < _activeNavigationGroups.Count
            ? control.FindNearestSelectable(_activeNavigationGroups[group].Selectables)
            : null;

    private void ForgetElements()
    {
        foreach (var element in _expandleElements)
        {
            element.Opened -= UpdateNavigationLinks;
            element.Closed -= UpdateNavigationLinks;
        }
    }
}
