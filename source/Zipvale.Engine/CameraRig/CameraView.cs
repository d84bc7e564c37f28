using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A camera's position, rotation and field of view.</summary>
/// <param name="AimDistance">Distance to the look-at target; 0 without one.</param>
internal readonly record struct CameraView(
    Vector3 Position,
    Quaternion Rotation,
    float FieldOfView,
    float AimDistance = 0
)
{
    private Vector3 Aim => Position + Vector3.Transform(Vector3.UnitZ, Rotation) * AimDistance;

    /// <summary>
    /// Interpolates between two views. When both have a target, the camera swings round it and keeps it in sight: a
    /// straight path from the front of a train to its back would lead through the train.
    /// </summary>
    /// <param name="swing">
    /// The angle of the whole swing in degrees. It is kept between the calls, because the movement of the two views
    /// must not reverse the direction of the swing.
    /// </param>
    public CameraView Blend(in CameraView to, float ratio, ref float swing)
    {
        var fieldOfView = Interpolation.Lerp(FieldOfView, to.FieldOfView, ratio);
        if (AimDistance <= 0 || to.AimDistance <= 0)
        {
            return new CameraView(
                Vector3.Lerp(Position, to.Position, ratio),
                Quaternion.Slerp(Rotation, to.Rotation, ratio),
                fieldOfView
            );
        }

        var (yaw, pitch, distance) = AroundAim();
        var (endYaw, endPitch, endDistance) = to.AroundAim();
        swing += MathF.IEEERemainder(endYaw - yaw - swing, 360);
        var rotation = Rotations.FromEuler(pitch + (endPitch - pitch) * ratio, yaw + swing * ratio, 0);
        distance += (endDistance - distance) * ratio;
        var aim = Vector3.Lerp(Aim, to.Aim, ratio);
        var position = aim - Vector3.Transform(Vector3.UnitZ, rotation) * distance;
        return new CameraView(position, rotation, fieldOfView, distance);
    }

    private (float Yaw, float Pitch, float Distance) AroundAim()
    {
        var forward = Vector3.Transform(Vector3.UnitZ, Rotation);
        return (
            float.RadiansToDegrees(MathF.Atan2(forward.X, forward.Z)),
            float.RadiansToDegrees(MathF.Asin(Math.Clamp(-forward.Y, -1, 1))),
            AimDistance
        );
    }
}
