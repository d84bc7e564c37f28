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
        if (_closeButton == null)
        {
            return;
        }

        var buttons = _buttonNavigationGroup.Selectables;
        _closeButton.Navigation = _closeButton.Navigation with
        {
            Mode = NavigationMode.Explicit,
            Down = _closeButton.FindNearestSelectable(buttons),
        };
        foreach (var button in buttons)
        {
            // Of buttons that stand below each other, only the first leads up to it.
            button.Navigation = button.Navigation with
            {
                Up = button.Navigation.Up.OrNull() ?? _closeButton,
            };
        }
    }
}
