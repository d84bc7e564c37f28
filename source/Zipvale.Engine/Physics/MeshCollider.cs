using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A triangle mesh, hit on its front faces only.</summary>
public sealed class MeshCollider : Collider
{
    private TriangleTree? _tree;

    /// <summary>After a change of the mesh, it must be set again for the collider to follow.</summary>
    public Mesh? Mesh
    {
        get;
        set
        {
            field = value;
            _tree = null;
        }
    }

    protected override Bounds LocalBounds => Mesh != null ? Mesh.Bounds : default;

    internal override bool IsHit(in Ray ray, float maxDistance, out float distance, out Vector3 normal)
    {
        distance = maxDistance;
        normal = default;
        if (Mesh == null || !TryGetToLocal(out var toLocal))
        {
            return false;
        }

        _tree ??= new TriangleTree(Mesh.Vertices, Mesh.Triangles);
        var start = Vector3.Transform(ray.Origin, toLocal);
        var direction = Vector3.TransformNormal(ray.Direction, toLocal);
        if (!_tree.IsHit(start, direction, ref distance, out normal))
        {
            return false;
        }

        normal = Vector3.TransformNormal(normal, Matrix4x4.Transpose(toLocal)).NormalizedOrZero();
        return true;
    }
}
