using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public delegate void UIButtonResponse();

/// <summary>
/// A button drawn with sprites: it shows the press, plays a sound, and notifies first its responses and then its
/// observers.
/// </summary>
public class UIButton : BaseTouchable, IButton
{
    /// <summary>
    /// The sprite that shows the button's state. By default, the first sprite at or below the button's object.
    /// </summary>
    internal TavroSprite? Sprite;

    internal TavroSprite? IconSprite;

    /// <summary>Moved by <see cref="IconObjectDownOffset"/> while the button is down.</summary>
    internal Transform? IconObject;

    internal int UIButtonID;
    internal AudioClip? ButtonFireSFX;
    internal AudioClip? ButtonDownSFX;
    internal bool IsPlaySFXOneShot = true;
    internal bool TelemetryEnabled;
    internal bool MuteSFX;
    internal string ButtonUpSpriteName = "";
    internal string ButtonDownSpriteName = "";
    internal string ButtonDisableSpriteName = "";
    internal string IconEnableSpriteName = "";
    internal string IconDisableSpriteName = "";
    internal bool SwallowsTouches = true;
    internal bool UseMultiTouches = true;
    internal bool CancelPreviousTouches;
    internal string? ActionKey;
    internal Vector3 IconObjectDownOffset;
    internal TouchPriority _touchPriority = TouchPriority.Lowest;
    internal float _cancelThreshold;

    /// <summary>The icon's position; known from the first frame on.</summary>
    [Stored]
    private readonly LayoutValue _iconPlace = new();
    private bool _isIconPlaceKnown;

    public event UIButtonResponse? ButtonDownResponse;
    public event UIButtonResponse? ButtonUpResponse;
    public event UIButtonResponse? ButtonFiredResponse;
    public event UIButtonResponse? ButtonCancelResponse;

    /// <summary>Whether the button accepts presses; the component itself keeps running.</summary>
    public new bool IsEnabled { get; set; } = true;

    /// <summary>Always idle, except while responses and observers are being notified.</summary>
    public ButtonComponentState ButtonComponentState =>
        ButtonCtrl?.CurrentButtonState ?? ButtonComponentState.ButtonIdle;

    public TouchPriority TouchPriority
    {
        get => _touchPriority;
        set => SetTouchPriority(value);
    }

    public float CancelThreshold
    {
        get => _cancelThreshold;
        set
        {
            _cancelThreshold = value;
            ButtonCtrl?.CancelThreshold = value;
        }
    }

    public TouchHandler TouchHandler => ButtonCtrl!.GetTouchHandler();

    /// <summary>Null before the button is created and after it is destroyed.</summary>
    protected ButtonComponent? ButtonCtrl { get; private set; }

    /// <summary>
    /// Whether the sound of a held button is still playing. A moving finger presses the button in every frame, and a
    /// sound that restarts each time would buzz.
    /// </summary>
    private bool IsHeldAndSounding =>
        ButtonCtrl?.GetTouchHandler().ClaimedTouches.Count > 0
        && !AudioManager.IsInstanceNull
        && AudioManager.Instance.IsUISFXPlaying();

    public void SetTouchPriority(TouchPriority priority)
    {
        _touchPriority = priority;
        if (ButtonCtrl is not null)
        {
            TouchHandler.Priority = priority;
        }
    }

    public void SetSwallowsTouches(bool swallowsTouches)
    {
        if (ButtonCtrl is not null)
        {
            TouchHandler.SwallowsTouches = SwallowsTouches = swallowsTouches;
        }
    }

    /// <summary>Cancels the press: the fingers on the button are ignored from then on.</summary>
    public void CancelButton()
    {
        if (ButtonCtrl is not null)
        {
            TouchHandler.ReleaseAllTouches();
            OnButtonCancel();
        }
    }

    public bool IsFired(ISubject subject, object? args) => Is(ButtonComponentState.ButtonFire, subject, args);

    public bool IsDown(ISubject subject, object? args) => Is(ButtonComponentState.ButtonDown, subject, args);

    public bool IsUp(ISubject subject, object? args) => Is(ButtonComponentState.ButtonUp, subject, args);

    public bool IsCanceled(ISubject subject, object? args) => Is(ButtonComponentState.ButtonCancel, subject, args);

    protected override void OnCreate()
    {
        base.OnCreate();
        ButtonCtrl = new ButtonComponent(this) { CancelThreshold = _cancelThreshold };
        TouchHandler.SwallowsTouches = SwallowsTouches;
        TouchHandler.HandleMultipleTouch = UseMultiTouches;
        TouchHandler.ShouldCancelPreviousTouches = CancelPreviousTouches;
        ButtonCtrl.RegisterTouchComponent(_touchPriority);
    }

    protected override void Start()
    {
        base.Start();
        if (IconObject != null)
        {
            // A copy of a pressed button is not pressed.
            IconObject.LocalPosition = _iconPlace.Take(IconObject.LocalPosition);
            _isIconPlaceKnown = true;
        }

        RefreshVisualStartState();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (
            !SceneObject.IsActive
            && State == BaseTouchableState.IsActive
            && ButtonCtrl?.GetTouchHandler().ClaimedTouches.Count > 0
        )
        {
            // Hidden while pressed: an invisible button must not fire, nor reappear pressed.
            CancelButton();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ButtonCtrl?.UnregisterTouchComponent();
        ButtonCtrl = null;
    }

    public virtual void SwitchSprite(string name) => Switch(Sprite, name);

    public virtual void SwitchIconSprite(string name) => Switch(IconSprite, name);

    public virtual void SetEnabled(bool isEnabled)
    {
        IsEnabled = isEnabled;
        ShowWhetherEnabled();
    }

    public virtual void RefreshVisualStartState()
    {
        if (Sprite == null)
        {
            Sprite = GetComponentInChildren<TavroSprite>();
        }

        ShowWhetherEnabled();
    }

    public virtual bool OnButtonDown()
    {
        if (!IsActive || !IsEnabled)
        {
            return false;
        }

        SetState(ButtonComponentState.ButtonDown);
        State = BaseTouchableState.IsActive;
        SwitchSprite(ButtonDownSpriteName);
        if (!IsHeldAndSounding)
        {
            Play(ButtonDownSFX);
        }

        ButtonDownResponse?.Invoke();
        NotifyObservers(null);
        if (State == BaseTouchableState.IsActive)
        {
            // No listener has cancelled the press.
            MoveIcon(IconObjectDownOffset);
        }

        return true;
    }

    public virtual void OnButtonUp()
    {
        SetState(ButtonComponentState.ButtonUp);
        SwitchSprite(ButtonUpSpriteName);
        ButtonUpResponse?.Invoke();
        MoveIcon(Vector3.Zero);
        NotifyObservers(null);
    }

    /// <summary>Called when the finger is lifted. A button that was disabled under the finger does not fire.</summary>
    void IButton.OnButtonFire()
    {
        if (IsEnabled)
        {
            OnButtonFire();
        }
        else
        {
            OnButtonCancel();
        }
    }

    public virtual void OnButtonFire()
    {
        SwitchSprite(ButtonUpSpriteName);
        if (TelemetryEnabled)
        {
            var context = TavroTelemetry.GetCurrentContext();
            var prefix = context is null ? "" : context.ContextName + ".";
            TavroTelemetry.LogEvent($"{prefix}{SceneObject.Name}_Tapped");
        }

        SetState(ButtonComponentState.ButtonFire);
        State = BaseTouchableState.IsDeactive;
        ButtonFiredResponse?.Invoke();
        // A response that opens a screen cancels all touches, and so changes the state.
        SetState(ButtonComponentState.ButtonFire);
        NotifyObservers(null);
        Play(ButtonFireSFX);
        MoveIcon(Vector3.Zero);
    }

    public virtual void OnButtonCancel()
    {
        SetState(ButtonComponentState.ButtonCancel);
        State = BaseTouchableState.IsDeactive;
        if (IsEnabled)
        {
            SwitchSprite(ButtonUpSpriteName);
        }

        ButtonCancelResponse?.Invoke();
        MoveIcon(Vector3.Zero);
        NotifyObservers(null);
    }

    /// <summary>If `args` is null, observers get the button's state. Afterwards, the state is idle again.</summary>
    public override void NotifyObservers(object? args)
    {
        if (args is not null and not Framework.ButtonComponentState)
        {
            base.NotifyObservers(args);
        }
        else if (ButtonCtrl is not null)
        {
            base.NotifyObservers(Boxed<ButtonComponentState>.Of(ButtonCtrl.CurrentButtonState));
            SetState(ButtonComponentState.ButtonIdle);
        }
    }

    private void ShowWhetherEnabled()
    {
        SwitchSprite(IsEnabled ? ButtonUpSpriteName : ButtonDisableSpriteName);
        SwitchIconSprite(IsEnabled ? IconEnableSpriteName : IconDisableSpriteName);
    }

    private void SetState(ButtonComponentState state)
    {
        if (ButtonCtrl is not null)
        {
            ButtonCtrl.CurrentButtonState = state;
        }
    }

    private void Play(AudioClip? clip)
    {
        if (clip != null && !MuteSFX)
        {
            AudioManager.Instance.PlayUISFX(clip, IsPlaySFXOneShot);
        }
    }

    protected void MoveIcon(Vector3 offset)
    {
        if (IconObject != null && _isIconPlaceKnown)
        {
            IconObject.LocalPosition = _iconPlace.Original + offset;
            _iconPlace.Replacement = IconObject.LocalPosition;
        }
    }

    private bool Is(ButtonComponentState state, ISubject subject, object? args) =>
        ReferenceEquals(subject, this) && args is ButtonComponentState newState && newState == state;

    private static void Switch(TavroSprite? sprite, string name)
    {
        if (sprite != null && name.Length > 0)
        {
            sprite.SwitchSprite(name);
        }
    }
}
