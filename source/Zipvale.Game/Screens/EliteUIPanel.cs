using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Slides a group of controls in and out. Its buttons work only while it is shown.</summary>
public class EliteUIPanel : SubjectObserver, IStoredCallbacks
{
    public enum ePanelStatus
    {
        NONE = 0,
        SHOWN = 1,
        SHOWING = 2,
        HIDDEN = 3,
        HIDING = 4,
    }

    internal bool _hideOnStart;

    /// <summary>Offset from the resting position to the hidden one, in the parent's space.</summary>
    internal Vector3 _hiddenPositionDiff;

    internal AudioClip? _sfxShow;
    internal AudioClip? _sfxHide;
    internal Ease _easeType = Ease.Linear;
    internal float _animationDuration = 0.3f;
    internal List<UIButton> _uiButtons = [];
    internal bool _enableButtonsWhileMovingIn;

    protected bool _isInit;

    [Stored]
    protected ePanelStatus _panelStatus = ePanelStatus.SHOWN;
    protected Tween? _tweener;

    /// <summary>The resting position. In a copy, its replacement is where the original was.</summary>
    [Stored]
    private readonly LayoutValue _position = new();

    /// <summary>
    /// Called after an animation with triggerCallback set. The argument is true if the panel is now hidden.
    /// </summary>
    public Action<bool, EliteUIPanel>? OnCompleteCallback { get; set; }

    /// <summary>Reads 0 while the panel is hidden: there is no motion to wait for before leaving.</summary>
    public float AnimationDuration
    {
        get => _panelStatus == ePanelStatus.HIDDEN ? 0 : _animationDuration;
        set => _animationDuration = value;
    }

    public ePanelStatus CurrentStatus => _panelStatus;

    public bool IsShownOrShowing => _panelStatus is ePanelStatus.SHOWN or ePanelStatus.SHOWING;

    public bool IsHiddenOrHiding => _panelStatus is ePanelStatus.HIDDEN or ePanelStatus.HIDING;

    /// <summary>The resting position; a new one takes effect with the next motion.</summary>
    public Vector3 DefaultPosition
    {
        get => _position.Original;
        set => _position.Original = value;
    }

    public Vector3 HiddenPositionDiff => _hiddenPositionDiff;

    /// <summary>Runs once: at the first update or the first motion, whichever comes first.</summary>
    public virtual void Initialize()
    {
        if (_isInit)
        {
            return;
        }

        _isInit = true;
        _position.Take(Transform.LocalPosition);
        if (_panelStatus != ePanelStatus.SHOWN)
        {
            // The copy ends a motion of its original, and is hidden like that even if it was placed elsewhere.
            Move(IsHiddenOrHiding, duration: 0, triggerCallback: false);
        }

        if (_hideOnStart)
        {
            Hide(0, playSFX: false, triggerCallback: true);
        }
    }

    void IStoredCallbacks.OnBeforeSerialize()
    {
        if (_isInit)
        {
            _position.Replacement = Transform.LocalPosition;
        }
    }

    void IStoredCallbacks.OnAfterDeserialize() { }

    protected override void Start()
    {
        base.Start();
        Initialize();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        OnCompleteCallback = null;
        StopMotion();
    }

    public virtual void Show(bool playSFX, bool triggerCallback) => Show(_animationDuration, playSFX, triggerCallback);

    public virtual void Hide(bool playSFX, bool triggerCallback) => Hide(_animationDuration, playSFX, triggerCallback);

    /// <summary>With a duration of 0 the panel jumps, and calls back even if it was already shown.</summary>
    public virtual void Show(float duration, bool playSFX, bool triggerCallback)
    {
        Initialize();
        if (duration != 0 && IsShownOrShowing)
        {
            return;
        }

        if (_enableButtonsWhileMovingIn)
        {
            SetButtonsEnabled(true);
        }

        Move(isHidden: false, duration, triggerCallback);
        if (playSFX)
        {
            AudioManager.Instance.PlaySFX(_sfxShow);
        }
    }

    /// <summary>With a duration of 0 the panel jumps, and calls back even if it was already hidden.</summary>
    public virtual void Hide(float duration, bool playSFX, bool triggerCallback)
    {
        Initialize();
        if (duration != 0 && IsHiddenOrHiding)
        {
            return;
        }

        // Before the motion, because the callback of a jump may show the panel again.
        SetButtonsEnabled(false);
        Move(isHidden: true, duration, triggerCallback);
        if (playSFX)
        {
            AudioManager.Instance.PlaySFX(_sfxHide);
        }
    }

    /// <summary>
    /// Jumps to the end of a running motion. The callback is called only if triggerCallback was set when the motion
    /// started.
    /// </summary>
    public virtual void CompleteAnimation(bool triggerCallback)
    {
        if (_panelStatus is ePanelStatus.SHOWING or ePanelStatus.HIDING)
        {
            _tweener?.Complete();
        }
    }

    protected virtual void OnAnimationComplete(bool isHidden, bool triggerCallback)
    {
        _panelStatus = isHidden ? ePanelStatus.HIDDEN : ePanelStatus.SHOWN;
        SetButtonsEnabled(!isHidden);
        if (triggerCallback)
        {
            OnCompleteCallback?.Invoke(isHidden, this);
        }
    }

    /// <summary>Takes the panel to its hidden or resting pose; returns the motion, or null for a duration of 0.</summary>
    protected virtual Tween? StartMotion(bool isHidden, float duration)
    {
        var target = isHidden ? DefaultPosition + _hiddenPositionDiff : DefaultPosition;
        if (duration != 0)
        {
            return Transform.MoveLocalTo(target, duration);
        }

        Transform.LocalPosition = target;
        return null;
    }

    protected void Move(bool isHidden, float duration, bool triggerCallback)
    {
        _panelStatus = isHidden ? ePanelStatus.HIDING : ePanelStatus.SHOWING;
        StopMotion();
        _tweener = StartMotion(isHidden, duration);
        if (_tweener is null)
        {
            OnAnimationComplete(isHidden, triggerCallback);
        }
        else
        {
            _tweener.SetEase(_easeType).OnComplete(() => OnAnimationComplete(isHidden, triggerCallback));
        }
    }

    private void StopMotion()
    {
        _tweener?.Kill();
        _tweener = null;
    }

    private void SetButtonsEnabled(bool isEnabled)
    {
        foreach (var button in _uiButtons)
        {
            button.SetEnabled(isEnabled);
        }
    }
}
