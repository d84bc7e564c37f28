namespace Zipvale.Engine;

/// <summary>A control that is on or off; a tap or a key flips it.</summary>
public class CanvasToggle : Selectable
{
    private const float MarkFadeSeconds = 0.1f;

    [Stored]
    private bool _isOn;

    /// <summary>Raised when the value has changed, also when code set it.</summary>
    public event Action<bool>? Toggled;

    public bool IsOn
    {
        get => _isOn;
        set
        {
            var group = Group.OrNull();
            if (value == _isOn || !value && group?.MaySwitchOff(this) == false)
            {
                return;
            }

            if (!IsActiveAndEnabled)
            {
                // A copy that has never been active has not joined yet.
                group?.Register(this);
            }

            _isOn = value;
            if (value)
            {
                group?.SwitchOffAllBut(this);
            }

            ShowMark(MarkFadeSeconds);
            Listeners.NotifyOfChange(Toggled, value, this, static toggle => toggle._isOn);
        }
    }

    /// <summary>The graphic that is visible only while the toggle is on.</summary>
    public Graphic? Mark
    {
        get;
        set
        {
            field = value;
            if (IsActiveAndEnabled)
            {
                ShowMark(0);
            }
        }
    }

    /// <summary>
    /// A toggle that joins a group while it is on, as a copy of the selected toggle does, switches the others off.
    /// </summary>
    public ToggleGroup? Group
    {
        get;
        set
        {
            field.OrNull()?.Unregister(this);
            field = value;
            Join();
        }
    }

    public override void OnPointerClick(PointerEvent pointer)
    {
        base.OnPointerClick(pointer);
        Flip();
    }

    public override void OnSubmit()
    {
        base.OnSubmit();
        Flip();
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        Join();
        ShowMark(0);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Group.OrNull()?.Unregister(this);
    }

    private void Join()
    {
        Group.OrNull()?.Register(this);
        if (_isOn)
        {
            Group.OrNull()?.SwitchOffAllBut(this);
        }
    }

    private void Flip()
    {
        if (IsActiveAndEnabled && IsInteractable)
        {
            IsOn = !IsOn;
        }
    }

    private void ShowMark(float seconds) => Mark.OrNull()?.CrossFade(Color.White.WithAlpha(_isOn ? 1 : 0), seconds);
}
