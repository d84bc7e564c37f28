using System.Numerics;

namespace Zipvale.Engine;

/// <summary>The largest error of a simplified mesh that a camera does not show; it grows with distance.</summary>
internal readonly record struct MeshTolerance(float Constant, float PerDistance)
{
    /// <summary>Pixels count as in a window of this height: a larger one must not cost triangles too.</summary>
    private const float Lines = 720;

    /// <summary>A camera within the box of a large mesh, such as a track, still keeps this share of its size away from it.</summary>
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
