using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A button that is on or off, with a look for each.</summary>
public class UIToggleButton : BaseTouchable, IButton
{
    internal int UIButtonID;

    /// <summary>Sounds when the button turns on.</summary>
    internal AudioClip? ButtonFireSFX;

    /// <summary>Sounds when the button turns off.</summary>
    internal AudioClip? ButtonIsDownSFX;

    /// <summary>Clips of the <see cref="AnimatedSprite"/>.</summary>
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

    /// <summary>A button that is off looks on while it is pressed.</summary>
    internal bool UseButtonPressState = true;

    /// <summary>The look of the press includes the icon.</summary>
    internal bool SwitchIconOnButtonPress;

    /// <summary>The one on this object unless set.</summary>
    internal TavroSprite? _sprite;

    /// <summary>Authored, it is the state at the start.</summary>
    public bool ButtonOn { get; set; } = true;

    protected ButtonComponent? ButtonCtrl { get; private set; }

    /// <summary>The one on this object, if there is one: it then shows the states in place of single frames.</summary>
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

    /// <summary>Once; later calls do nothing.</summary>
    public virtual void Initialize()
    {
        if (ButtonCtrl is not null)
        {
            return;
        }

        ButtonCtrl = new ButtonComponent(this);
        ButtonCtrl.GetTouchHandler().SwallowsTouches = SwallowsTouches;
        ButtonCtrl.GetTouchHandler().HandleMultipleTouch = UseMultiTouches;
        ButtonCtrl.RegisterTouchComponent(TouchPriority);
        AnimatedSprite = GetComponent<TavroAnimatedSprite>();
        if (_sprite == null)
        {
            _sprite = GetComponent<TavroSprite>();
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

    /// <summary>The button is idle again once its observers have been notified.</summary>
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
        ButtonCtrl!.CurrentButtonState = state;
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
