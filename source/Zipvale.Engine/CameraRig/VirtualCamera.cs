using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// A camera position that renders nothing itself: a <see cref="CameraBrain"/> puts the real camera there. It follows
/// one target and looks at another; without them it uses its object's position and rotation.
/// </summary>
public sealed class VirtualCamera : Component
{
    private CameraView _view;
    private Quaternion _heading = Quaternion.Identity;
    private int _lastFrame = -1;

    public Transform? FollowTarget { get; set; }

    /// <summary>Offset from the follow target: right, up and ahead, relative to the target's heading.</summary>
    public Vector3 FollowOffset { get; set; }

    /// <summary>Factor for the offset to the right: -1 mirrors it to the left, 0 removes it.</summary>
    public float Side { get; set; } = 1;

    /// <summary>
    /// Lag of the camera in seconds, separately for the directions right, up and ahead. With a fast target, even a
    /// short lag ahead is a long distance.
    /// </summary>
    public Vector3 FollowDamping { get; set; }

    public Transform? LookAtTarget { get; set; }

    /// <summary>Offset of the aim from the look-at target, in the same directions as the follow offset.</summary>
    public Vector3 LookAtOffset { get; set; }

    /// <summary>Seconds by which its rotation lags behind.</summary>
    public float LookAtDamping { get; set; }

    /// <summary>Degrees from the lower to the upper edge, unless its object has a <see cref="FollowZoom"/>.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>
    /// Width divided by height. In views narrower than this, the field of view grows, so that the same width stays
    /// visible.
    /// </summary>
    public float MinAspect { get; set; }

    /// <summary>Makes the camera reach its new position without lag, after a target was teleported.</summary>
    public void Snap() => _lastFrame = -1;

    /// <summary>The view of this frame. Cameras that were not used in the last frame start without lag.</summary>
    internal CameraView See(float aspect)
    {
        if (_lastFrame == Time.FrameCount)
        {
            return _view;
        }

        var wasSeen = _lastFrame == Time.FrameCount - 1;
        _lastFrame = Time.FrameCount;
        var heading = _heading;
        var position = Place(wasSeen);
        // The last rotation is turned along with the follow target. Otherwise, the aim would lag behind in every bend.
        var lastRotation = _heading * Quaternion.Inverse(heading) * _view.Rotation;
        var (rotation, distance) = Look(position, wasSeen, lastRotation);
        var zoom = GetComponent<FollowZoom>();
        var fieldOfView = zoom != null ? zoom.FieldOfViewAt(distance) : FieldOfViewAt(aspect);
        return _view = new CameraView(position, rotation, fieldOfView, distance);
    }

    private Vector3 Place(bool wasSeen)
    {
        if (GetComponent<TrackedDolly>() is { } dolly && dolly.Path != null)
        {
            return dolly.Path.PointAtDistance(dolly.PathPosition);
        }

        if (FollowTarget == null)
        {
            return Transform.Position;
        }

        _heading = HeadingOf(FollowTarget);
        var wanted = FollowTarget.Position + Vector3.Transform(FollowOffset * new Vector3(Side, 1, 1), _heading);
        if (!wasSeen || FollowDamping == Vector3.Zero)
        {
            return wanted;
        }

        var lag = Vector3.Transform(_view.Position - wanted, Quaternion.Inverse(_heading));
        lag *= new Vector3(Remaining(FollowDamping.X), Remaining(FollowDamping.Y), Remaining(FollowDamping.Z));
        return wanted + Vector3.Transform(lag, _heading);
    }

    private (Quaternion Rotation, float Distance) Look(Vector3 position, bool wasSeen, Quaternion lastRotation)
    {
        if (LookAtTarget == null)
        {
            return (Transform.Rotation, 0);
        }

        var aim = LookAtTarget.Position + Vector3.Transform(LookAtOffset, HeadingOf(LookAtTarget));
        var direction = aim - position;
        var distance = direction.Length();
        if (distance < 1e-3f)
        {
            return (wasSeen ? lastRotation : Transform.Rotation, 0);
        }

        var wanted = Rotations.Look(direction);
        return (wasSeen ? Quaternion.Slerp(wanted, lastRotation, Remaining(LookAtDamping)) : wanted, distance);
    }

    private float FieldOfViewAt(float aspect)
    {
        var halfHeight = MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
        return aspect < MinAspect
            ? float.RadiansToDegrees(2 * MathF.Atan(halfHeight * MinAspect / aspect))
            : FieldOfView;
    }

    /// <summary>The horizontal heading of a target: a camera must not tilt with the train that it films.</summary>
    private Quaternion HeadingOf(Transform target)
    {
        var forward = target.Forward with { Y = 0 };
        return forward.LengthSquared() > 1e-4f ? Rotations.Look(forward) : _heading;
    }

    /// <summary>The share of a lag that is left after this frame.</summary>
    private static float Remaining(float seconds) => seconds <= 0 ? 0 : MathF.Exp(-Time.DeltaTime / seconds);
}
