using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Links a dialog's buttons to each other, and upwards to the controls that were added to the dialog, if any, or else to
/// its close button.
/// </summary>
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
        var buttons = _buttonNavigationGroup.Selectables;
        var added = SceneObject.GetComponentsInChildren<Selectable>();
        added.RemoveAll(control =>
            control.Navigation.Mode == NavigationMode.None || control == _closeButton || buttons.Contains(control)
        );
        foreach (var button in buttons)
        {
            button.Navigation = button.Navigation with
            {
                Up = button.Navigation.Up.OrNull() ?? button.FindNearestSelectable(added),
            };
        }

        _buttonNavigationGroup.LinkUpTo(_closeButton);
        if (_closeButton != null && added.Count > 0)
        {
            _closeButton.Navigation = _closeButton.Navigation with { Down = _closeButton.FindNearestSelectable(added) };
        }
    }
}
