using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens an expandable element while a toggle is on.</summary>
public class TUIExpandableSection : Component, ITUIElement
{
    internal TUIExpandableLayoutElement? _expandable;
    internal TUIToggleButton? _toggle;
    internal SpriteSwapper? _stateIndicator;

    protected override void OnActivated()
    {
        base.OnActivated();
        _toggle.OrNull()?.Toggled += OnToggleValueChanged;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _toggle.OrNull()?.Toggled -= OnToggleValueChanged;
    }

    public void OnToggleValueChanged(bool isOn)
    {
        _stateIndicator.OrNull()?.Next();
        if (isOn)
        {
            _expandable.OrNull()?.Open();
        }
        else
        {
            _expandable.OrNull()?.Close();
        }
    }
}
