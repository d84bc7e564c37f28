using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A panel that slides in and out.</summary>
public class UIPanel : Observer, IStoredCallbacks
{
    public delegate void PanelAnimationCompleteDelegate(bool isHidden);

    /// <summary>The offset from the displayed to the hidden position.</summary>
    internal Vector3 HiddenPositionDiff;

    internal float AnimationDuration = 0.3f;
    internal bool IsLocal = true;

    /// <summary>Whether a panel that is at its displayed position in the scene is hidden at the start.</summary>
    internal bool ShouldHideOnStart;

    /// <summary>Whether the panel is at its hidden position in the scene.</summary>
    internal bool IsHiddenAtStart;

    internal AudioClip? SfxShow;
    internal AudioClip? SfxHide;

    /// <summary>Whether positions are those of <see cref="RectTransform.AnchoredPosition3D"/>.</summary>
    internal bool _isAnchored;

    internal InterpolationEaseInOutType _ease = InterpolationEaseInOutType.Quad;

    /// <summary>The displayed position. In a copy, its replacement is where the original was.</summary>
    [Stored]
    private readonly LayoutValue _position = new();

    private Transform? _transform;

    public PanelAnimationCompleteDelegate? PanelAnimationComplete { get; set; }

    public bool IsHidden { get; set; }

    /// <summary>Whether the panel is on its way to its hidden position.</summary>
    internal bool IsLeaving => IsHidden && CurrentAnimation != null;

    public Vector3 Position
    {
        get
        {
            using var size = Transform.AtFullSize();
            return GetPosition(SceneObject, ref _transform, _isAnchored, PositionSpace);
        }
        set
        {
            using var size = Transform.AtFullSize();
            SetPosition(SceneObject, ref _transform, _isAnchored, PositionSpace, value);
        }
    }

    public Vector3 EulerAngles => IsLocal ? Transform.LocalEulerAngles : Transform.EulerAngles;

    protected Vector3 DisplayedPosition => _position.Original;

    protected InterpolationAnimation? CurrentAnimation { get; private set; }

    protected bool IsInitialized { get; private set; }

    private Space PositionSpace => IsLocal ? Space.Self : Space.World;

    /// <param name="transform">The caller's cache of the object's transform; set if it is null.</param>
    public static Vector3 GetPosition(SceneObject? gameObject, ref Transform? transform, bool isAnchored, Space space)
    {
        FindTransform(gameObject, ref transform);
        return isAnchored && transform is RectTransform rect ? rect.AnchoredPosition3D
            : space == Space.World ? transform.Position
            : transform.LocalPosition;
    }

    /// <param name="transform">The caller's cache of the object's transform; set if it is null.</param>
    public static void SetPosition(
        SceneObject? gameObject,
        ref Transform? transform,
        bool isAnchored,
        Space space,
        Vector3 value
    )
    {
        FindTransform(gameObject, ref transform);
        if (isAnchored && transform is RectTransform rect)
        {
            rect.AnchoredPosition3D = value;
        }
        else if (space == Space.World)
        {
            transform.Position = value;
        }
        else
        {
            transform.LocalPosition = value;
        }
    }

    /// <summary>Shows or hides the panel with a sound. The animation pauses and slows down with the game.</summary>
    public void Toggle(bool display)
    {
        if (display)
        {
            Show(playSFX: true, canPause: true, useUnscaledTime: false);
        }
        else
        {
            Hide(playSFX: true, canPause: true, useUnscaledTime: false);
        }
    }

    public virtual void Show(bool playSFX, bool canPause, bool useUnscaledTime)
    {
        Initialize();
        Play(playSFX, SfxShow);
        IsHidden = false;
        SlideTo(DisplayedPosition, AnimationDuration, canPause, useUnscaledTime);
    }

    public virtual void Hide(bool playSFX, bool canPause, bool useUnscaledTime) =>
        Hide(AnimationDuration, playSFX, canPause, useUnscaledTime);

    /// <param name="stopAnimation">If false, a running animation continues and may move the panel again.</param>
    public virtual void HideImmediate(bool stopAnimation)
    {
        Initialize();
        if (stopAnimation)
        {
            StopAnimation();
        }

        Position = DisplayedPosition + HiddenPositionDiff;
        IsHidden = true;
    }

    public virtual void Hide(float duration, bool playSFX, bool canPause, bool useUnscaledTime)
    {
        Initialize();
        Play(playSFX, SfxHide);
        IsHidden = true;
        SlideTo(DisplayedPosition + HiddenPositionDiff, duration, canPause, useUnscaledTime);
    }

    public virtual void Initialize()
    {
        if (IsInitialized)
        {
            return;
        }

        IsInitialized = true;
        _position.Take(Position);
        if (_position.Replacement is not null)
        {
            // The copy ends a motion of its original, and is hidden like that even if it was placed elsewhere.
            Position = IsHidden ? DisplayedPosition + HiddenPositionDiff : DisplayedPosition;
        }
        else if (IsHiddenAtStart)
        {
            IsHidden = true;
            _position.Original -= HiddenPositionDiff;
        }

        if (ShouldHideOnStart && !IsHiddenAtStart)
        {
            Hide(0, playSFX: false, canPause: true, useUnscaledTime: false);
        }
    }

    void IStoredCallbacks.OnBeforeSerialize()
    {
        if (IsInitialized)
        {
            _position.Replacement = Position;
        }
    }

    void IStoredCallbacks.OnAfterDeserialize() { }

    protected override void Start()
    {
        base.Start();
        Initialize();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (CurrentAnimation != null && !SceneObject.IsActive)
        {
            // The animation would not continue when the panel is shown again.
            Position = CurrentAnimation.NewPosition;
            StopAnimation();
        }
    }

    protected virtual void InterpolationCompleteDelegate(SceneObject animatedObject)
    {
        CurrentAnimation = null;
        PanelAnimationComplete?.Invoke(IsHidden);
    }

    /// <summary>
    /// Moves the panel to a position; at once, and without the callback, if it is inactive. A running animation ends
    /// first, and calls its callback.
    /// </summary>
    private void SlideTo(Vector3 target, float duration, bool canPause, bool useUnscaledTime)
    {
        StopAnimation();
        if (CurrentAnimation != null)
        {
            // The callback has started another animation, which takes precedence.
            return;
        }

        if (duration <= 0 || !SceneObject.IsActive)
        {
            Position = target;
            return;
        }

        CurrentAnimation = InterpolationAnimation.InterpolateObject(
            SceneObject,
            target,
            EulerAngles,
            Transform.LocalScale,
            duration,
            _ease,
            InterpolationCompleteDelegate,
            canPause,
            useUnscaledTime
        );
        CurrentAnimation.IsLocal = IsLocal;
        CurrentAnimation.IsAnchored = _isAnchored;
        CurrentAnimation.MovesOnly = true;
        CurrentAnimation.StartAnimation();
    }

    private void StopAnimation()
    {
        if (CurrentAnimation != null)
        {
            var running = CurrentAnimation;
            CurrentAnimation = null;
            running.StopAnimation(callCompleteDelegate: true);
        }
    }

    private static void Play(bool playSFX, AudioClip? clip)
    {
        if (playSFX && clip != null && !AudioManager.IsInstanceNull)
        {
            AudioManager.Instance.PlaySFX(clip);
        }
    }

    private static void FindTransform(SceneObject? gameObject, [NotNull] ref Transform? transform)
    {
        if (gameObject == null)
        {
            throw new ArgumentNullException(nameof(gameObject));
        }

        transform = transform.OrNull() ?? gameObject.Transform;
    }
}
