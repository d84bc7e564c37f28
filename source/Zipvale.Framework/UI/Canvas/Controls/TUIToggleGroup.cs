using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A toggle group that reports which of the toggles added to it is on.</summary>
public sealed class TUIToggleGroup : ToggleGroup
{
    [Stored]
    private List<CanvasToggle> _toggles = [];
    private CanvasToggle? _selectedToggle;

    /// <summary>
    /// Raised with null when no toggle is on any more, but not if the toggle that was on is removed or destroyed.
    /// </summary>
    public event Action<CanvasToggle?>? ActiveToggleChanged;

    protected override void OnCreate()
    {
        base.OnCreate();
        // A copy has the toggles, but does not listen to them yet.
        foreach (var toggle in _toggles)
        {
            toggle.Toggled -= OnToggleValueChanged;
            toggle.Toggled += OnToggleValueChanged;
        }

        _selectedToggle = GetActiveToggle();
    }

    /// <summary>The caller also sets the toggle's <see cref="CanvasToggle.Group"/>.</summary>
    public void AddToggle(CanvasToggle? toggle)
    {
        if (toggle != null && !_toggles.Contains(toggle))
        {
            Register(toggle);
            toggle.Toggled += OnToggleValueChanged;
            _toggles.Add(toggle);
        }
    }

    public void RemoveToggle(CanvasToggle? toggle)
    {
        if (toggle != null && _toggles.Remove(toggle))
        {
            Unregister(toggle);
            toggle.Toggled -= OnToggleValueChanged;
        }
    }

    public CanvasToggle? GetActiveToggle() => TogglesOn.FirstOrDefault();

    private void OnToggleValueChanged(bool isSelected)
    {
        if (GetActiveToggle() is var active && active != _selectedToggle)
        {
            _selectedToggle = active;
            OnActiveToggleChanged(active);
        }
    }

    private void OnActiveToggleChanged(CanvasToggle? activeToggle) =>
        Listeners.NotifyOfChange(ActiveToggleChanged, activeToggle, this, static group => group._selectedToggle);
}
