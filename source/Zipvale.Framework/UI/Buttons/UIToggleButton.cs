using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A button that is either on or off, and shows a different sprite in each state.</summary>
public class UIToggleButton : BaseTouchable, IButton
{
    internal int UIButtonID;

    /// <summary>Played when the button turns on.</summary>
    internal AudioClip? ButtonFireSFX;

    /// <summary>Played when the button turns off.</summary>
    internal AudioClip? ButtonIsDownSFX;

    /// <summary>The id of the clip that the <see cref="AnimatedSprite"/> plays for a button that is on.</summary>
    internal int ButtonOnAnimationId;

    internal int ButtonOffAnimationId = 1;

    internal string ButtonOnSpriteName = "";
    internal string ButtonOffSpriteName = "";
    internal TouchPriority TouchPriority = TouchPriority.Lowest;
    internal bool SwallowsTouches = true;
    internal bool UseMultiTouches = true;
    internal TavroSprite? IconSprite;
    internal string ButtonOnIconSpriteName = "";
    internal string ButtonOffIconSpriteName = "";

    /// <summary>Whether a button that is off looks as if it were on while it is pressed.</summary>
    internal bool UseButtonPressState = true;

    /// <summary>Whether the icon also changes during a press.</summary>
    internal bool SwitchIconOnButtonPress;

    /// <summary>The sprite that shows the state; by default the one on this object.</summary>
    internal TavroSprite? _sprite;

    /// <summary>Whether the button is on. The value in the scene is the state at the start.</summary>
    public bool ButtonOn { get; set; } = true;

    protected ButtonComponent? ButtonCtrl { get; private set; }

    /// <summary>The animated sprite on this object, or null. If there is one, its clips show the states.</summary>
    protected TavroAnimatedSprite? AnimatedSprite { get; private set; }

    private bool ShowsPress => UseButtonPressState && !ButtonOn;

    /// <summary>Cancels the press.</summary>
    public virtual void CancelButton()
    {
        if (ButtonCtrl is not null)
        {
            ButtonCtrl.GetTouchHandler().ReleaseAllTouches();
            OnButtonCancel();
        }
    }

    public virtual void SetButtonOn(bool buttonOn)
    {
        Initialize();
        ButtonOn = buttonOn;
        Show(buttonOn, withIcon: true);
    }

    /// <summary>Sets up the button once. While it is inactive, it is not registered for touches yet.</summary>
    public virtual void Initialize()
    {
        if (ButtonCtrl is not null)
        {
            return;
        }

        AnimatedSprite = GetComponent<TavroAnimatedSprite>();
        if (_sprite == null)
        {
            _sprite = GetComponent<TavroSprite>();
        }

        // A button that never becomes active gets no OnDestroyed, in which the touch handler would be removed.
        if (SceneObject.IsActive)
        {
            ButtonCtrl = new ButtonComponent(this);
            ButtonCtrl.GetTouchHandler().SwallowsTouches = SwallowsTouches;
            ButtonCtrl.GetTouchHandler().HandleMultipleTouch = UseMultiTouches;
            ButtonCtrl.RegisterTouchComponent(TouchPriority);
        }
    }

    public virtual bool OnButtonDown()
    {
        if (!IsActive)
        {
            return false;
        }

        if (ShowsPress)
        {
            Show(isOn: true, SwitchIconOnButtonPress);
        }

        IsTouchLocked = true;
        Notify(ButtonComponentState.ButtonDown);
        return true;
    }

    public virtual void OnButtonUp()
    {
        UndoPress();
        Notify(ButtonComponentState.ButtonUp);
    }

    public virtual void OnButtonFire()
    {
        var clip = ButtonOn ? ButtonIsDownSFX : ButtonFireSFX;
        if (clip != null)
        {
            AudioManager.Instance.PlayUISFX(clip, playOneShot: true);
        }

        SetButtonOn(!ButtonOn);
        IsTouchLocked = false;
        Notify(ButtonComponentState.ButtonFire);
    }

    public virtual void OnButtonCancel()
    {
        UndoPress();
        IsTouchLocked = false;
        Notify(ButtonComponentState.ButtonCancel);
    }

    /// <summary>Notifies the observers, and then sets the button's state to idle.</summary>
    public override void NotifyObservers(object? args)
    {
        base.NotifyObservers(args);
        ButtonCtrl?.CurrentButtonState = ButtonComponentState.ButtonIdle;
    }

    protected override void Start()
    {
        base.Start();
        if (ButtonCtrl is null)
        {
            SetButtonOn(ButtonOn);
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (!SceneObject.IsActive && IsTouchLocked)
        {
            CancelButton();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ButtonCtrl?.UnregisterTouchComponent();
        ButtonCtrl = null;
    }

    private void UndoPress()
    {
        if (ShowsPress)
        {
            Show(isOn: false, SwitchIconOnButtonPress);
        }
    }

    private void Show(bool isOn, bool withIcon)
    {
        if (AnimatedSprite != null)
        {
            AnimatedSprite.Play(isOn ? ButtonOnAnimationId : ButtonOffAnimationId, playInReverse: false);
        }
        else
        {
            Switch(_sprite, isOn ? ButtonOnSpriteName : ButtonOffSpriteName);
        }

        if (withIcon)
        {
            Switch(IconSprite, isOn ? ButtonOnIconSpriteName : ButtonOffIconSpriteName);
        }
    }

    private void Notify(ButtonComponentState state)
    {
        ButtonCtrl?.CurrentButtonState = state;
        NotifyObservers(Boxed<ButtonComponentState>.Of(state));
    }

    private static void Switch(TavroSprite? sprite, string name)
    {
        if (sprite != null && name.Length > 0)
        {
            sprite.SwitchSprite(name);
        }
    }
}
