using System.Collections;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Tweens an object, or a camera, to a new position, angle and size. The tween has an object of its own, which is a
/// child of the moved object and is destroyed with it. If the moved object is inactive when the tween starts, or becomes
/// inactive before the end, the tween stops for good and is not reported as completed.
/// </summary>
public partial class InterpolationAnimation : Component
{
    public delegate void InterpolationCompleteDelegate(SceneObject animatedObject);

    public InterpolationCompleteDelegate? InterpolationCompleted;
    public Vector3 NewPosition;

    /// <summary>In degrees. Angles turn the short way.</summary>
    public Vector3 NewAngle;
    public Vector3 NewLocalScale;

    /// <summary>For a camera, the new value of both its orthographic size and its field of view.</summary>
    public float NewCameraSize;

    /// <summary>In seconds.</summary>
    public float Duration;
    public InterpolationEaseInOutType EaseInOutType;

    /// <summary>Whether position and angle are relative to the parent.</summary>
    public bool IsLocal = true;

    /// <summary>Whether the position is that of a canvas element, relative to its anchors.</summary>
    public bool IsAnchored;

    /// <summary>Whether the angle and the size are left alone, so that other animations can change them.</summary>
    internal bool MovesOnly;

    private SceneObject? _animatedObj;
    private Camera? _animatedCamera;
    private bool _isStarted;
    private bool _isStopped;
    private bool _isPaused;
    private bool _canPause;
    private bool _isUsingUnscaledTime;

    /// <summary>Creates a tween, which still has to be started.</summary>
    public static InterpolationAnimation InterpolateObject(
        SceneObject animatedObj,
        Vector3 newPosition,
        Vector3 newAngle,
        Vector3 newScale,
        float duration,
        InterpolationEaseInOutType easeInOutType,
        InterpolationCompleteDelegate? interpolationCompleteDelegate,
        bool canPause,
        bool useUnscaleTime
    )
    {
        var tween = Create(animatedObj, newPosition, newAngle, duration, easeInOutType, canPause);
        tween.InterpolationCompleted = interpolationCompleteDelegate;
        tween.NewLocalScale = newScale;
        tween._isUsingUnscaledTime = useUnscaleTime;
        return tween;
    }

    /// <summary>As <see cref="InterpolateObject"/>, for a camera: the size of its view replaces the scale.</summary>
    public static InterpolationAnimation InterpolateCamera(
        Camera animatedCamera,
        Vector3 newPosition,
        Vector3 newAngle,
        float newSize,
        float duration,
        InterpolationEaseInOutType easeInOutType,
        InterpolationCompleteDelegate? interpolationCompleteDelegate,
        bool canPause
    )
    {
        var tween = Create(animatedCamera.SceneObject, newPosition, newAngle, duration, easeInOutType, canPause);
        tween.InterpolationCompleted = interpolationCompleteDelegate;
        tween._animatedCamera = animatedCamera;
        tween.NewCameraSize = newSize;
        return tween;
    }

    public void StartAnimation()
    {
        if (_isStarted)
        {
            return;
        }

        _isStarted = true;
        if (SceneObject.IsActive)
        {
            StartRoutine(InterpolateRoutine());
        }
    }

    /// <summary>Ends the tween; what it moved stays where it is.</summary>
    public void StopAnimation(bool callCompleteDelegate)
    {
        if (_isStarted && !_isStopped)
        {
            _isStopped = true;
            End(callCompleteDelegate);
        }
    }

    /// <summary>
    /// Pauses or resumes the tween. Pausing has no effect on a tween that was created with `canPause` off.
    /// </summary>
    public void Pause(bool paused) => _isPaused = paused && _canPause;

    protected override void OnCreate()
    {
        base.OnCreate();
        SceneObject.GetOrAddComponent<InterpolationAnimationPauseHandler>();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Forget();
    }

    private static InterpolationAnimation Create(
        SceneObject animated,
        Vector3 newPosition,
        Vector3 newAngle,
        float duration,
        InterpolationEaseInOutType easeInOutType,
        bool canPause
    )
    {
        var tween = new SceneObject(
            animated.Name + "_interpolation",
            animated.Transform
        ).AddComponent<InterpolationAnimation>();
        tween._animatedObj = animated;
        tween.NewPosition = newPosition;
        tween.NewAngle = newAngle;
        tween.Duration = duration;
        tween.EaseInOutType = easeInOutType;
        tween._canPause = canPause;
        return tween;
    }

    private IEnumerator InterpolateRoutine()
    {
        // The caller may still move the object in this frame.
        yield return null;
        var place = Place();
        var oldPosition = place.GetPosition();
        var oldAngle = GetUniversalAngles(place.GetEuler(), NewAngle);
        var oldView = View;
        var (elapsed, ratio) = (0f, 0f);
        var hasWay =
            !IsNear(oldPosition, NewPosition)
            || !MovesOnly && (!IsNear(oldAngle, NewAngle) || !IsNear(oldView, NewView));
        while (_isPaused || hasWay && ratio < 1 && Duration > 0)
        {
            if (!_isPaused)
            {
                elapsed += _isUsingUnscaledTime ? Time.UnscaledDeltaTime : Time.DeltaTime;
                ratio = GetInterpolationRatio(0, Duration, elapsed, EaseInOutType);
                Set(
                    GetInterpolationVector3(oldPosition, NewPosition, ratio),
                    GetInterpolationVector3(oldAngle, NewAngle, ratio),
                    GetInterpolationVector3(oldView, NewView, ratio)
                );
            }

            yield return null;
        }

        Set(NewPosition, NewAngle, NewView);
        End(true);

        void Set(Vector3 position, Vector3 angle, Vector3 view)
        {
            place.SetPosition(position);
            if (!MovesOnly)
            {
                place.SetEuler(angle);
                View = view;
            }
        }
    }

    /// <summary>The scale of the object, or the orthographic size and the field of view of the camera.</summary>
    private Vector3 View
    {
        get =>
            _animatedCamera == null
                ? _animatedObj!.Transform.LocalScale
                : new Vector3(_animatedCamera.OrthographicSize, _animatedCamera.FieldOfView, 0);
        set
        {
            if (_animatedCamera == null)
            {
                _animatedObj!.Transform.LocalScale = value;
            }
            else
            {
                (_animatedCamera.OrthographicSize, _animatedCamera.FieldOfView) = (value.X, value.Y);
            }
        }
    }

    private Vector3 NewView => _animatedCamera == null ? NewLocalScale : new Vector3(NewCameraSize, NewCameraSize, 0);

    private ITransformStrategy Place()
    {
        var transform = _animatedObj!.Transform;
        return IsAnchored && transform is RectTransform rect ? new AnchoredTransformStrategy(rect)
            : IsLocal ? new LocalTransformStrategy(transform)
            : new WorldTransformStrategy(transform);
    }

    private void End(bool callCompleteDelegate)
    {
        StopAllRoutines();
        Destroy(SceneObject);
        var (completed, animated) = (InterpolationCompleted, _animatedObj);
        Forget();
        if (callCompleteDelegate)
        {
            completed?.Invoke(animated!);
        }
    }

    private void Forget()
    {
        InterpolationCompleted = null;
        _animatedObj = null;
        _animatedCamera = null;
    }

    private static bool IsNear(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;
}
