using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Links a gate's buttons to each other for the arrow keys, and upwards to its close button.</summary>
[Requires(typeof(CanvasElementEvents))]
public sealed class AgeGateNavigationLayout : NavigationLayout
{
    internal NavigationGroup[] _navigationGroups = [];
    internal Selectable? _closeButton;

    protected override void Start()
    {
        base.Start();
        Initialize(GetComponent<CanvasElementEvents>());
    }

    public override void UpdateNavigationLinks()
    {
        foreach (var group in _navigationGroups)
        {
            if (group != null && group.SceneObject.IsActive)
            {
                group.UpdateNavigationLinks();
                group.LinkUpTo(_closeButton);
            }
        }
    }
}
