using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A camera for looking at a track: after each frame it glides towards the targets that its current mode has set.</summary>
public class Camera3DManager : Component
{
    private static Camera3DManager? s_instance;

    internal Camera _camera = null!;
    internal CameraContext _cameraContext = null!;

    /// <summary>Distance to the target within which the camera counts as arrived.</summary>
    internal float _minDistance = 0.0001f;

    private Vector3 _cameraPositionTarget;
    private Vector3 _initialLookAtPosition;
    private float _initialDistanceFromTargetPosition;
    private float _velocity;
    private Vector3 _velocityVector;

    /// <summary>Raised once, at the next arrival; then all its subscribers are dropped.</summary>
    public event Action? OnTargetReached;

    public static Camera3DManager? Instance => s_instance.OrNull();

    public Camera Camera => _camera;

    public CameraContext CameraContext => _cameraContext;

    /// <summary>The speed of a glide at its ends.</summary>
    public float MinVelocity { get; set; } = 50;

    /// <summary>The speed of a glide half-way.</summary>
    public float MaxVelocity { get; set; } = 100;

    /// <summary>The position that the camera moves to. Setting it starts a new glide.</summary>
    public Vector3 CameraPositionTarget
    {
        get => _cameraPositionTarget;
        set
        {
            _cameraPositionTarget = value;
            _initialDistanceFromTargetPosition = DistanceLeft;
            _initialLookAtPosition = CurrentLookAtPosition;
        }
    }

    public Vector3 CameraLookAtTarget { get; set; }
    public Vector3 CurrentLookAtPosition { get; set; }
    public SceneObject? LookAtObject { get; set; }
    public SceneObject? PiggyBackObject { get; set; }

    /// <summary>Whether the camera stays exactly at its targets, instead of gliding towards them.</summary>
    public bool SnapToPosition { get; set; }

    private float DistanceLeft => Vector3.Distance(_camera.Transform.Position, _cameraPositionTarget);

    protected override void OnCreate()
    {
        base.OnCreate();
        s_instance = this;
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(s_instance, this))
        {
            s_instance = null;
        }

        base.OnDestroyed();
    }

    public virtual void UpdateCamera()
    {
        if (SnapToPosition)
        {
            (_camera.Transform.Position, CurrentLookAtPosition) = (_cameraPositionTarget, CameraLookAtTarget);
        }
        else if (
            _cameraContext.CurrentState.OrNull()?.StateId == eStateId.PIGGY_BACK_STATE
            && LookAtObject != null
            && PiggyBackObject != null
        )
        {
            var (seat, sight) = (PiggyBackObject.Transform.Position, LookAtObject.Transform.Position);
            CheckDestination();
            (_camera.Transform.Position, CurrentLookAtPosition) = (seat, sight);
        }
        else if (_initialDistanceFromTargetPosition > 0)
        {
            Glide(_initialDistanceFromTargetPosition);
        }
        else
        {
            CurrentLookAtPosition = CurrentLookAtPosition.MovedTowards(CameraLookAtTarget, _velocity * Time.DeltaTime);
            CheckDestination();
        }

        _camera.Transform.LookAt(CurrentLookAtPosition);
    }

    public void CheckDestination()
    {
        if (DistanceLeft <= _minDistance && OnTargetReached is { } reached)
        {
            OnTargetReached = null;
            reached();
        }
    }

    /// <summary>The point under a pixel on level ground of a certain height.</summary>
    public Vector3 GetWorldPositionFromScreen(Vector3 screenPosition, float groundHeight) =>
        GetWorldPositionOnPlane(new Plane(Vector3.UnitY, -groundHeight), _camera.ScreenToRay(screenPosition.XY()));

    /// <summary>
    /// Returns the point where a ray meets a plane, even if that is behind the ray's origin. If ray and plane are
    /// parallel, returns the origin.
    /// </summary>
    public static Vector3 GetWorldPositionOnPlane(Plane plane, Ray ray)
    {
        var slope = Vector3.Dot(plane.Normal, ray.Direction);
        return MathF.Abs(slope) < 8 * float.Epsilon
            ? ray.Origin
            : ray.At(-Plane.DotCoordinate(plane, ray.Origin) / slope);
    }

    public static float EaseInOutSine(float start, float end, float value) =>
        start + (end - start) * -0.5f * (MathF.Cos(value * MathF.PI) - 1);

    private void Glide(float distance)
    {
        // The remaining velocity of an earlier glide can carry the camera farther from the target than this glide's
        // start.
        var left = MathF.Min(DistanceLeft / distance, 1);
        _velocity = MinVelocity + (MaxVelocity - MinVelocity) * MathF.Sin(left * MathF.PI);
        var smoothTime = EaseInOutSine(distance / _velocity, 0, (1 - left) * (1 - left));
        _camera.Transform.Position = Interpolation.SmoothDamp(
            _camera.Transform.Position,
            _cameraPositionTarget,
            ref _velocityVector,
            MathF.Max(smoothTime, 0.0001f),
            Time.DeltaTime
        );
        CurrentLookAtPosition =
            _cameraContext.CurrentState.OrNull()?.StateId == eStateId.MOVE_TO_NO_LERP_STATE && LookAtObject != null
                ? LookAtObject.Transform.Position
                : Interpolation.Lerp(_initialLookAtPosition, CameraLookAtTarget, 1 - DistanceLeft / distance);
        CheckDestination();
    }
}
