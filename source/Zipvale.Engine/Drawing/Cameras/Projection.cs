using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Projections of a left-handed space in which the viewer looks along z; depth runs from -1 to 1.</summary>
public static class Projection
{
    /// <param name="fieldOfView">Vertical, in degrees.</param>
    public static Matrix4x4 Perspective(float fieldOfView, float aspect, float near, float far)
    {
        var y = 1 / MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);
        var depth = far - near;
        return new Matrix4x4(
            y / aspect,
            0,
            0,
            0,
            0,
            y,
            0,
            0,
            0,
            0,
            (far + near) / depth,
            1,
            0,
            0,
            -2 * far * near / depth,
            0
        );
    }

    /// <param name="size">Half of the height.</param>
    public static Matrix4x4 Orthographic(float size, float aspect, float near, float far)
    {
        var depth = far - near;
        return new Matrix4x4(
            1 / (size * aspect),
            0,
            0,
            0,
            0,
            1 / size,
            0,
            0,
            0,
            0,
            2 / depth,
            0,
            0,
            0,
            -(far + near) / depth,
            1
        );
    }

    /// <summary>
    /// Replaces the near plane of a projection by any plane, so that a mirror's picture shows nothing behind the
    /// mirror.
    /// </summary>
    /// <param name="plane">In the camera's own space; its normal looks away from the camera.</param>
    public static Matrix4x4 WithNearPlane(Matrix4x4 projection, Vector4 plane)
    {
        if (!Matrix4x4.Invert(projection, out var inverse))
        {
            return projection;
        }

        // The corner of the view that lies furthest beyond the new near plane determines the far plane.
        var corner = Vector4.Transform(new Vector4(MathF.Sign(plane.X), MathF.Sign(plane.Y), 1, 1), inverse);
        var scaled = plane * (2 / Vector4.Dot(plane, corner));
        projection.M13 = scaled.X - projection.M14;
        projection.M23 = scaled.Y - projection.M24;
        projection.M33 = scaled.Z - projection.M34;
        projection.M43 = scaled.W - projection.M44;
        return projection;
    }
}
