using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Plays animations by name, with a queue, wrap modes and idle animations. This needs an animator on the same object or
/// a child. The animator's controller must have a state and a trigger named after each clip, and each clip must have
/// the start and the end event.
/// </summary>
public partial class TavroAnimator : Subject
{
    public const string OnPlayAnimation = "ON_PLAY_ANIMATION";
    public const string OnAnimationEnded = "ON_ANIMATION_ENDED";
    public const string OnAnimationDestroyed = "ON_ANIMATION_DESTROYED";
    public const string IdleStateId = "__Idle__";
    public const string SpeedParameterId = "__Speed__";
    public const string OnAnimationEndCallbackName = "OnAnimationClipEnd";
    public const string OnAnimationStartCallbackName = "OnAnimationClipStart";

    internal List<AnimationClip?>? _defaultAnimations;
    internal bool _playDefaultAtRandom;
    internal AnimationWrapMode _wrapMode;
    internal bool _playAutomatically = true;
    internal AnimationClip? _onActivatedAnimation;
    internal float _crossFadeDuration = 0.1f;
    internal float _speed = 1;

    private Animator? _animator;
    private AnimationOverrideController? _overrideController;
    private AnimationWrapMode _initialWrapMode;
    private float _initialSpeed = 1;
    private Transform? _rootTransform;
    private List<string?>? _defaultAnimationNames;
    private bool _isInitialized;

    /// <summary>Whether this component was activated before the animator could play.</summary>
    private bool _isAnimatorDue;

    public List<AnimationClip?>? DefaultAnimations
    {
        get => _defaultAnimations;
        set
        {
            _defaultAnimations = value;
            UpdateDefaultAnimationNames();
        }
    }

    /// <summary>Played on every activation, in place of the default animations.</summary>
    public AnimationClip? OnActivatedAnimation
    {
        get => _onActivatedAnimation;
        set => _onActivatedAnimation = value;
    }

    /// <summary>Whether default animations play whenever no other animation does.</summary>
    public bool PlayAutomatically
    {
        get => _playAutomatically;
        set => _playAutomatically = value;
    }

    /// <summary>The wrap mode of the current animation. A new value lasts until the next animation starts.</summary>
    public AnimationWrapMode CurrentWrapMode
    {
        get => _wrapMode;
        set => _wrapMode = value;
    }

    public float Speed
    {
        get => GetSpeed();
        set => SetSpeed(value);
    }

    public bool IsRootActive => _rootTransform == null || _rootTransform.SceneObject.IsActiveSelf;

    public bool IsRuntimeControllerNull => _animator == null || _animator.Controller == null;

    public Animator? InternalAnimator
    {
        get
        {
            Initialize();
            return _animator.OrNull();
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        _isAnimatorDue = InternalAnimator.OrNull() is { IsInitialized: false };
        if (!_isAnimatorDue)
        {
            PlayFirstAnimation();
        }
    }

    /// <summary>By now, the animator can play even if it is on a child object or comes after this component.</summary>
    protected override void Start()
    {
        base.Start();
        if (_isAnimatorDue && !_isPlaying)
        {
            PlayFirstAnimation();
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Notify(OnAnimationEnded, _lastAnimationName);
        Stop();
    }

    protected override void OnDestroyed()
    {
        Notify(OnAnimationDestroyed, _lastAnimationName);
        base.OnDestroyed();
        Destroy(_overrideController);
    }

    public void SetIdleAnimations(List<AnimationClip?>? clips, IDictionary? parameters = null) =>
        DefaultAnimations = clips;

    public void SetIdleAnimations(List<string?>? names, IDictionary? parameters = null)
    {
        Initialize();
        _defaultAnimationNames = names;
    }

    public void SetAnimationController(AnimationController? controller) =>
        InternalAnimator.OrNull()?.Controller = controller;

    public void ResetParameters()
    {
        Initialize();
        SetSpeed(_initialSpeed);
        _wrapMode = _initialWrapMode;
    }

    public void PauseAnimation() => InternalAnimator.OrNull()?.IsEnabled = false;

    public void ResumeAnimation() => InternalAnimator.OrNull()?.IsEnabled = true;

    /// <summary>Shows or hides the descendant named "Root".</summary>
    public void ToggleRoot(bool toggle) => GetRootTransform().OrNull()?.SceneObject.SetActive(toggle);

    private void PlayFirstAnimation()
    {
        if (_onActivatedAnimation != null)
        {
            PlayOnActivatedAnimation();
        }
        else if (_playAutomatically)
        {
            PlayDefaultAnimation();
        }
    }

    private void Initialize()
    {
        if (_isInitialized)
        {
            return;
        }

        _isInitialized = true;
        InitializeAnimator();
        UpdateDefaultAnimationNames();
        _initialWrapMode = _wrapMode;
        SetSpeed(_speed);
        GetRootTransform();
    }

    private void InitializeAnimator()
    {
        _animator = GetComponentInChildren<Animator>(includeInactive: true);
        if (_animator == null || _animator.Controller == null)
        {
            Log.Warning("There are no AnimationControllers on " + Name, this);
        }
        else if (_animator.Controller is not AnimationOverrideController)
        {
            _overrideController = new AnimationOverrideController(_animator.Controller);
            _animator.Substitute(_overrideController);
        }
    }

    private void UpdateDefaultAnimationNames()
    {
        if (_defaultAnimations is not null)
        {
            _defaultAnimationNames = _defaultAnimations.ConvertAll(static clip => clip.OrNull()?.Name);
        }
    }

    private Transform? GetRootTransform()
    {
        if (_rootTransform == null)
        {
            _rootTransform = SceneObject
                .GetComponentsInChildren<Transform>(includeInactive: true)
                .Find(static part => part.Name.Equals("Root", StringComparison.OrdinalIgnoreCase));
        }

        if (_rootTransform == null)
        {
            Log.Warning("Could not find root. TavroAnimators expecting root transform named Root.", this);
        }

        return _rootTransform;
    }

    private float GetSpeed()
    {
        if (InternalAnimator.OrNull() is { IsInitialized: true } animator)
        {
            _speed = animator.GetFloat(SpeedParameterId);
        }

        return _speed;
    }

    /// <summary>Sets the current speed, and the speed at which later animations start.</summary>
    private void SetSpeed(float speed)
    {
        _initialSpeed = speed;
        ApplySpeed(speed);
    }

    private void ApplySpeed(float speed)
    {
        _speed = speed;
        InternalAnimator.OrNull()?.SetFloat(SpeedParameterId, speed);
    }

    private void Notify(string key, string? animationName)
    {
        if (!IsDestroyed && !string.IsNullOrEmpty(animationName))
        {
            NotifyObservers(new Notification(key, [SceneObject, animationName]));
        }
    }
}
