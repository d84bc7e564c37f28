using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens an expandable element while a toggle is on.</summary>
public class TUIExpandableSection : Component, ITUIElement
{
    internal TUIExpandableLayoutElement? _expandable;
    internal TUIToggleButton? _toggle;
    internal SpriteSwapper? _stateIndicator;

    [Stored]
    private bool _isUnfolded;

    protected override void OnActivated()
    {
        base.OnActivated();
        _toggle.OrNull()?.Toggled += OnToggleValueChanged;
    }

    /// <summary>A section whose toggle is on from the beginning starts unfolded.</summary>
    protected override void Start()
    {
        base.Start();
        if (!_isUnfolded && _toggle.OrNull()?.IsOn == true)
        {
            OnToggleValueChanged(true);
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        _toggle.OrNull()?.Toggled -= OnToggleValueChanged;
    }

    public void OnToggleValueChanged(bool isOn)
    {
        _isUnfolded = isOn;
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
