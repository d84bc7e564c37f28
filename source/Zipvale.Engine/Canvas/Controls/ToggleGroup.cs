namespace Zipvale.Engine;

/// <summary>Lets at most one of its toggles be on, whether they are active or not.</summary>
public class ToggleGroup : Component
{
    [Stored]
    private List<CanvasToggle> _members = [];

    /// <summary>While false, the toggle that is on stays on until another one is switched on.</summary>
    public bool AllowsSwitchOff { get; set; }

    public IEnumerable<CanvasToggle> TogglesOn => _members.Where(static toggle => toggle != null && toggle.IsOn);

    public void Register(CanvasToggle toggle)
    {
        if (!_members.Contains(toggle))
        {
            _members.Add(toggle);
        }
    }

    public void Unregister(CanvasToggle toggle) => _members.Remove(toggle);

    internal bool MaySwitchOff(CanvasToggle toggle) => AllowsSwitchOff || TogglesOn.Any(other => other != toggle);

    internal void SwitchOffAllBut(CanvasToggle toggle)
    {
        foreach (var other in TogglesOn.Where(other => other != toggle).ToList())
        {
            other.IsOn = false;
        }
    }
}
