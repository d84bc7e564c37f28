using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Links a dialog's buttons to each other, and upwards to its close button.</summary>
[Requires(typeof(CanvasElementEvents))]
public sealed class DialogNavigationLayout : NavigationLayout
{
    internal NavigationGroup? _buttonNavigationGroup;
    internal Selectable? _closeButton;

    protected override void Start()
    {
        base.Start();
        Initialize(GetComponent<CanvasElementEvents>());
    }

    public override void UpdateNavigationLinks()
    {
        if (_buttonNavigationGroup == null)
        {
            return;
        }

        _buttonNavigationGroup.UpdateNavigationLinks();
        _buttonNavigationGroup.LinkUpTo(_closeButton);
    }
}
