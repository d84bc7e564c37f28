using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The gestures that a <see cref="TransformableController"/> follows.</summary>
public enum TransformType
{
    Draggable = 0,
    Rotatable = 1,
    Scalable = 2,
    All = 3,
    None = 4,
}

/// <summary>The notifications of a <see cref="TransformableController"/>.</summary>
public enum TransformableTouchStates
{
    TouchStart = 0,
    TouchMove = 1,
    TouchEnd = 2,
    TouchFail = 3,
}

/// <summary>
/// An object that one finger can drag. A second finger, anywhere on the screen, scales and turns it. Only one such
/// object can be held at a time. Touches are seen through the <see cref="CameraManager.MainCamera"/> of the object's
/// first frame.
/// </summary>
public class TransformableController : Subject, ITouchable
{
    /// <summary>The distance up to which two fingers are too close together for a pinch.</summary>
    private const float SamePlace = 0.00001f;

    private static FingerController? s_fingerController;

    /// <summary>The held object; a destroyed one counts as none.</summary>
    private static TransformableController? s_held;

    internal float MinScaleRatio = 0.5f;
    internal float MaxScaleRatio = 2;
    internal TouchPriority TouchPriority = TouchPriority.Medium;
    internal bool SwallowsTouches = true;
    internal bool HandleMultipleTouch = true;
    internal TransformType Type = TransformType.All;

    /// <summary>Receives the same touches, and may refuse them.</summary>
    internal ITouchable? DraggableObject;
    internal AudioClip? SfxTouchBegin;
    internal AudioClip? SfxTouchEnd;
    internal bool UseLocalScaleAtStart = true;

    /// <summary>Whether the scales are in world space.</summary>
    internal bool UseLossyScale;

    /// <summary>
    /// The scale at a ratio of 1. With <see cref="UseLocalScaleAtStart"/>, it is the scale that the object has when a
    /// pinch or other code first sets its ratio. If the object may be growing or shrinking at that moment, switch that
    /// off and set the scale here.
    /// </summary>
    internal Vector3 StartingLocalScale = Vector3.One;
    internal bool _isZScaleEnabled = true;

    [Stored]
    private bool _hasStartingScale;
    private Camera? _viewCamera;

    // Values at the moment when the second finger came down.
    private float _initialDistance;
    private float _initialScaleRatio = 1;
    private float _initialTheta;
    private float _onSecondFingerRotation;

    /// <summary>The offset from the finger to the object when the touch began.</summary>
    public Vector3 Offset { get; private set; }
    public Vector3 CurrentTouchedPosition { get; set; }
    public FingerComponent? FirstFinger { get; private set; }
    public FingerComponent? SecondFinger { get; private set; }
    public float CurrentScaleRatio { get; set; } = 1;
    public float UnclampedScaleRatio { get; set; } = 1;

    [field: NotStored]
    public TouchableComponent? TouchComponent { get; set; }

    public virtual bool IsRotatable => Type is TransformType.Rotatable or TransformType.All;
    public virtual bool IsScalable => Type is TransformType.Scalable or TransformType.All;
    public virtual bool IsDraggable => Type is TransformType.Draggable or TransformType.All;
    public virtual bool IsTransformable => Type != TransformType.None;
    public bool IsUsingTwoFingers => SecondFinger != null;
    public bool IsTryingToScale => FirstFinger != null && SecondFinger != null;

    private Vector3 ScaleFactors => new(CurrentScaleRatio, CurrentScaleRatio, _isZScaleEnabled ? CurrentScaleRatio : 1);

    private Vector3 FingerSpan => SecondFinger!.Position - FirstFinger!.Position;

    protected override void Start()
    {
        base.Start();
        TouchComponent = new TouchableComponent(this, SwallowsTouches);
        UpdateTouchHandlerProperties();
        _viewCamera = CameraManager.Instance.MainCamera;
        CreateFingerController();
        ClearTouches();
    }

    protected override void Update()
    {
        base.Update();
        if (FirstFinger == null)
        {
            return;
        }

        // The pool and its fingers may not have been updated in this frame yet.
        s_fingerController.OrNull()?.UpdateFingers();
        FirstFinger.Follow();
        CheckForSecondFinger();
        if (IsTransformable && SecondFinger != null)
        {
            SecondFinger.Follow();
            Pinch();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Reset();
        TouchComponent?.UnregisterTouchComponent();
        TouchComponent = null;
    }

    public virtual bool OnTouchBegan(TouchEvent evt)
    {
        if (FirstFinger != null || !IsEnabled || s_held != null)
        {
            return false;
        }

        s_held = this;
        FollowTouch(evt);
        Offset = (Transform.Position - CurrentTouchedPosition) with { Z = 0 };
        CreateFingerController();
        s_fingerController!.UpdateFingers();
        FirstFinger = s_fingerController.GetFinger(evt.FingerId);
        Place(FirstFinger);
        CheckForSecondFinger();

        var isTaken = DraggableObject?.OnTouchBegan(evt) ?? true;
        if (!isTaken)
        {
            Reset();
        }

        Announce(TransformableTouchStates.TouchStart, SfxTouchBegin);
        return isTaken;
    }

    public virtual void OnTouchMoved(TouchEvent evt)
    {
        if (!IsEnabled)
        {
            return;
        }

        if (IsDraggable)
        {
            if (FirstFinger != null)
            {
                FirstFinger.Follow();
                CurrentTouchedPosition = FirstFinger.Position with { Z = Transform.Position.Z };
            }
            else
            {
                FollowTouch(evt);
            }

            Transform.Position = (CurrentTouchedPosition with { Z = Transform.Position.Z }) + Offset;
        }

        DraggableObject?.OnTouchMoved(evt);
        Announce(TransformableTouchStates.TouchMove, null);
    }

    public virtual void OnTouchEnded(TouchEvent evt)
    {
        FollowTouch(evt);
        Reset();
        DraggableObject?.OnTouchEnded(evt);
        Announce(TransformableTouchStates.TouchEnd, SfxTouchEnd);
    }

    /// <summary>Applies changed touch settings.</summary>
    public void UpdateTouchHandlerProperties()
    {
        if (TouchComponent is null)
        {
            return;
        }

        TouchComponent.UnregisterTouchComponent();
        TouchComponent.RegisterTouchComponent(TouchPriority);
        var handler = TouchComponent.GetTouchHandler();
        (handler.SwallowsTouches, handler.HandleMultipleTouch) = (SwallowsTouches, HandleMultipleTouch);
    }

    public void CreateFingerController()
    {
        if (s_fingerController == null)
        {
            s_fingerController = new SceneObject(
                nameof(FingerController),
                Transform.Parent
            ).AddComponent<FingerController>();
        }
    }

    /// <summary>Begins a pinch if another finger is available. A third finger replaces the second one.</summary>
    public void CheckForSecondFinger()
    {
        if (FirstFinger == null || s_fingerController == null || !s_fingerController.FingerIsAvailable)
        {
            return;
        }

        SecondFinger.OrNull()?.SetOnFingerEnded(null);
        SecondFinger = s_fingerController.GetAvailableFinger()!;
        SecondFinger.SetOnFingerEnded(OnFingerEnded);
        Place(SecondFinger);
        BeginPinch();
    }

    /// <summary>Releases the second finger; the first one keeps dragging.</summary>
    public void OnFingerEnded()
    {
        s_fingerController.OrNull()?.SetFingerAvailable(SecondFinger);
        SecondFinger = null;
    }

    public void ClearTouches()
    {
        if (TouchComponent is not null)
        {
            TouchComponent.GetTouchHandler().ClaimedTouches.Clear();
            Reset();
        }
    }

    /// <summary>Releases both fingers.</summary>
    public void Reset()
    {
        OnFingerEnded();
        FirstFinger = null;
        if (ReferenceEquals(s_held, this))
        {
            s_held = null;
        }
    }

    public void SetClampedScaleRatio(float unclampedRatio)
    {
        TakeStartingScale();
        UnclampedScaleRatio = unclampedRatio;
        CurrentScaleRatio = unclampedRatio < MinScaleRatio ? MinScaleRatio : MathF.Min(unclampedRatio, MaxScaleRatio);
    }

    public void SetTransformableScale(float unclampedRatio)
    {
        SetClampedScaleRatio(unclampedRatio);
        SetTransformableScale();
    }

    public void SetTransformableScale()
    {
        TakeStartingScale();
        var scale = StartingLocalScale * ScaleFactors;
        Transform.LocalScale = UseLossyScale ? GetLocalScale(Transform, scale, _isZScaleEnabled) : scale;
    }

    /// <summary>The local scale that gives an object a certain scale in the world.</summary>
    public static Vector3 GetLocalScale(Transform transform, Vector3 scale, bool isZScaleEnabled)
    {
        ArgumentNullException.ThrowIfNull(transform.OrNull(), nameof(transform));
        using var size = transform.AtFullSize();
        var local = scale * transform.LocalScale.WithoutZeros() / transform.WorldScale;
        return isZScaleEnabled ? local : local with { Z = scale.Z };
    }

    /// <summary>
    /// Sets a finger's first position. The camera and the depth must be those used for <see cref="Offset"/>, or the
    /// object would jump at the first move.
    /// </summary>
    private void Place(FingerComponent? finger)
    {
        if (finger != null)
        {
            finger.SetCamera(_viewCamera);
            finger.Transform.Position = Transform.Position;
            finger.InitPosition();
        }
    }

    private void TakeStartingScale()
    {
        if (UseLocalScaleAtStart && !_hasStartingScale)
        {
            StartingLocalScale = (UseLossyScale ? Transform.WorldScale : Transform.LocalScale).WithoutZeros();
        }

        _hasStartingScale = true;
    }

    private void BeginPinch()
    {
        (_initialDistance, _initialTheta) = (FingerSpan.Length(), AngleOf(FingerSpan));
        (_initialScaleRatio, _onSecondFingerRotation) = (CurrentScaleRatio, Transform.LocalEulerAngles.Z);
    }

    private void Pinch()
    {
        if (_initialDistance <= SamePlace)
        {
            BeginPinch();
            return;
        }

        SetClampedScaleRatio(FingerSpan.Length() / _initialDistance * _initialScaleRatio);
        if (IsScalable)
        {
            SetTransformableScale();
        }

        if (IsRotatable && (FirstFinger!.IsMoving(useThreshold: false) || SecondFinger!.IsMoving(useThreshold: false)))
        {
            var turn = MathF.IEEERemainder(AngleOf(FingerSpan) - _initialTheta, 360);
            Transform.LocalEulerAngles = Transform.LocalEulerAngles with { Z = _onSecondFingerRotation + turn };
        }
    }

    private void FollowTouch(TouchEvent evt)
    {
        if (_viewCamera != null)
        {
            var depth = _viewCamera.WorldToScreen(Transform.Position).Z;
            CurrentTouchedPosition = _viewCamera.ScreenToWorld(new Vector3(evt.Position, depth));
        }
    }

    private void Announce(TransformableTouchStates state, AudioClip? sound)
    {
        if (sound != null)
        {
            AudioManager.Instance.PlaySFX(sound);
        }

        NotifyObservers(Boxed<TransformableTouchStates>.Of(state));
    }

    private static float AngleOf(Vector3 span) =>
        span.Length() <= SamePlace ? 0 : float.RadiansToDegrees(MathF.Atan2(span.Y, span.X));
}
