/*
 * Tests whether boxes and spheres lie in a camera's view. The constructor takes six planes from a
 * view-projection matrix, and the tests compare the signed distance of a shape's centre from a
 * plane with the shape's reach towards it. The planes are not normalised: distance and reach both
 * carry the length of the normal, so the comparison still holds. A default value has zero planes
 * and accepts everything, as each test becomes 0 >= 0.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>The view frustum of a camera, as six planes that face inwards.</summary>
internal readonly struct Frustum
{
    private readonly Vector4 _left;
    private readonly Vector4 _right;
    private readonly Vector4 _bottom;
    private readonly Vector4 _top;
    private readonly Vector4 _near;
    private readonly Vector4 _far;

    public Frustum(in Matrix4x4 viewProjection)
    {
        // System.Numerics multiplies row vectors, so clip x, y, z and w come from the columns. A
        // visible point has -w <= x <= w, hence w + x >= 0 for the left plane. With orthographic
        // size 5 and aspect 1, x = -5 gives 0 and x = -6 gives -0.2.
        var m = Matrix4x4.Transpose(viewProjection);
        var (x, y, z, w) = (Row(m, 0), Row(m, 1), Row(m, 2), Row(m, 3));
        _left = w + x;
        _right = w - x;
        _bottom = w + y;
        _top = w - y;
        _near = w + z;
        _far = w - z;
    }

    /// <summary>
    /// Can be true for a box just outside a corner of the view, if no single plane has it wholly
    /// behind.
    /// </summary>
    public bool Sees(in Bounds bounds) =>
        IsInside(_left, bounds)
        && IsInside(_right, bounds)
        && IsInside(_bottom, bounds)
        && IsInside(_top, bounds)
        && IsInside(_near, bounds)
        && IsInside(_far, bounds);

    public bool Sees(in BoundingSphere sphere) =>
        IsInside(_left, sphere)
        && IsInside(_right, sphere)
        && IsInside(_bottom, sphere)
        && IsInside(_top, sphere)
        && IsInside(_near, sphere)
        && IsInside(_far, sphere);

    /// <summary>Whether any part of a box can be seen while it is swept along a vector.</summary>
    public bool SeesMoved(in Bounds bounds, Vector3 way) =>
        IsReached(_left, bounds, way)
        && IsReached(_right, bounds, way)
        && IsReached(_bottom, bounds, way)
        && IsReached(_top, bounds, way)
        && IsReached(_near, bounds, way)
        && IsReached(_far, bounds, way);

    /// <summary>True when nothing of the box sticks out at the sides, however near or far it is.</summary>
    public bool EnclosesSideways(in Bounds bounds) =>
        IsWithin(_left, bounds) && IsWithin(_right, bounds) && IsWithin(_bottom, bounds) && IsWithin(_top, bounds);

    private static Vector4 Row(in Matrix4x4 m, int row) => new(m[row, 0], m[row, 1], m[row, 2], m[row, 3]);

    /// <summary>True unless the whole box lies behind the plane.</summary>
    private static bool IsInside(in Vector4 plane, in Bounds bounds) =>
        Distance(plane, bounds) >= -Reach(plane, bounds);

    private static bool IsInside(in Vector4 plane, in BoundingSphere sphere) =>
        Vector4.Dot(plane, new Vector4(sphere.Center, 1)) >= -sphere.Radius * plane.AsVector3().Length();

    /// <summary>
    /// Only movement towards the inner side counts, because the box may already be visible where it
    /// starts.
    /// </summary>
    private static bool IsReached(in Vector4 plane, in Bounds bounds, Vector3 way) =>
        Distance(plane, bounds) + MathF.Max(Vector3.Dot(new Vector3(plane.X, plane.Y, plane.Z), way), 0)
        >= -Reach(plane, bounds);

    private static bool IsWithin(in Vector4 plane, in Bounds bounds) => Distance(plane, bounds) >= Reach(plane, bounds);

    private static float Distance(in Vector4 plane, in Bounds bounds) =>
        Vector4.Dot(plane, new Vector4(bounds.Center, 1));

    /// <summary>
    /// A normal of (0.2, 0, 0) and extents of 2 give 0.4, so a box whose centre is at distance -0.2
    /// still counts as inside.
    /// </summary>
    private static float Reach(in Vector4 plane, in Bounds bounds) =>
        Vector3.Dot(Vector3.Abs(new Vector3(plane.X, plane.Y, plane.Z)), bounds.Extents);
}
