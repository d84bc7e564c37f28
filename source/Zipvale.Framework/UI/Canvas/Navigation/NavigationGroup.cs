using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Links the controls at and below its object to their nearest neighbours, when it is asked to.</summary>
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

    /// <summary>Inactive controls are listed too.</summary>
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
}
