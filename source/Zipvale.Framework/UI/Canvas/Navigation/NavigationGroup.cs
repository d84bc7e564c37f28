using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Links the controls at and below its object to their nearest neighbours, on request.</summary>
public sealed class NavigationGroup : Component
{
    private Selectable[] _selectables = [];

    public Selectable[] Selectables
    {
        get => _selectables;
        set => _selectables = value;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UpdateChildSelectables();
    }

    /// <summary>Lists the controls again, including inactive ones.</summary>
    public void UpdateChildSelectables() =>
        Selectables = [.. SceneObject.GetComponentsInChildren<Selectable>(includeInactive: true)];

    public void UpdateNavigationLinks()
    {
        UpdateChildSelectables();
        foreach (var control in Selectables)
        {
            if (control.Navigation.Mode != NavigationMode.None)
            {
                control.Navigation = new Navigation(
                    NavigationMode.Explicit,
                    Up: control.FindSelectableOnUp(Selectables),
                    Down: control.FindSelectableOnDown(Selectables),
                    Left: control.FindSelectableOnLeft(Selectables),
                    Right: control.FindSelectableOnRight(Selectables)
                );
            }
        }
    }

    /// <summary>Links the topmost controls up to a close button, and that button down to the nearest control.</summary>
    public void LinkUpTo(Selectable? closeButton)
    {
        if (closeButton == null)
        {
            return;
        }

        closeButton.Navigation = closeButton.Navigation with
        {
            Mode = NavigationMode.Explicit,
            Down = closeButton.FindNearestSelectable(Selectables),
        };
        foreach (var control in Selectables)
        {
            control.Navigation = control.Navigation with { Up = control.Navigation.Up.OrNull() ?? closeButton };
        }
    }
}
