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
    private bool _isCheckDue;

    protected override void OnActivated()
    {
        base.OnActivated();
        _toggle.OrNull()?.Toggled += OnToggleValueChanged;
        _isCheckDue = true;
    }

    /// <summary>Follows a toggle that is on from the beginning, or was switched while the section was hidden.</summary>
    protected override void Update()
    {
        base.Update();
        if (_isCheckDue && _toggle.OrNull()?.IsOn is { } isOn && isOn != _isUnfolded)
        {
            OnToggleValueChanged(isOn);
        }

        _isCheckDue = false;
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
