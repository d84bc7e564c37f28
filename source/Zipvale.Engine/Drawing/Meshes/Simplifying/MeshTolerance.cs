using System.Numerics;

namespace Zipvale.Engine;

/// <summary>The largest error of a simplified mesh that a camera does not show; it grows with distance.</summary>
internal readonly record struct MeshTolerance(float Constant, float PerDistance)
{
    /// <summary>
    /// The window height for which errors are measured in pixels, so that a larger window needs no more triangles.
    /// </summary>
    private const float Lines = 720;

    /// <summary>
    /// The least distance from a mesh, as a share of its size: a camera may be within the box of a large mesh.
    /// </summary>
    private const float LeastDistance = 0.08f;

    public static MeshTolerance Of(Camera camera, float pixels)
    {
        var projection = camera.ProjectionMatrix;
        var height = camera.PixelRect.Height * Lines / Screen.Height;
        var size = pixels * 2 / (MathF.Abs(projection.M22) * height);
        return camera.IsOrthographic ? new MeshTolerance(size, 0) : new MeshTolerance(0, size);
    }

    public float For(in Bounds bounds, Vector3 eye)
    {
        var distance = Vector3.Max(Vector3.Abs(eye - bounds.Center) - bounds.Extents, Vector3.Zero).Length();
        return Constant + PerDistance * MathF.Max(distance, bounds.Extents.Length() * LeastDistance);
    }
}
