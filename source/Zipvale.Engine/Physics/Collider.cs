using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A shape for ray casts and trigger volumes. Queries always use its object's current position.</summary>
public abstract class Collider : Component
{
    private static readonly List<Collider> s_active = [];

    private Matrix4x4 _toLocal;
    private int _toLocalVersion = -1;

    /// <summary>
    /// Whether the collider is a volume that notifies the <see cref="ITriggerListener"/>s of its object when other
    /// colliders enter or leave it.
    /// </summary>
    public bool IsTrigger { get; set; }

    /// <summary>The bounding box in the world.</summary>
    public virtual Bounds Bounds => LocalBounds.Transformed(Transform.LocalToWorld);

    internal static List<Collider> Active => s_active;

    /// <summary>For a trigger: the colliders inside the volume.</summary>
    internal List<Collider>? Inside { get; set; }

    protected abstract Bounds LocalBounds { get; }

    /// <summary>
    /// Gets the matrix from the world to the collider's space; returns false if the object is flat and so has none.
    /// </summary>
    protected bool TryGetToLocal(out Matrix4x4 toLocal)
    {
        if (_toLocalVersion != Transform.Version)
        {
            _toLocalVersion = Transform.Version;
            _toLocal = Matrix4x4.Invert(Transform.LocalToWorld, out var inverse) ? inverse : default;
        }

        toLocal = _toLocal;
        return toLocal.M44 != 0;
    }

    /// <summary>Returns whether a ray enters the shape, and at which distance along the ray.</summary>
    /// <param name="normal">The normal of the side that was hit, in the world.</param>
    internal abstract bool IsHit(in Ray ray, float maxDistance, out float distance, out Vector3 normal);

    protected override void OnActivated()
    {
        base.OnActivated();
        s_active.Add(this);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        s_active.Remove(this);
    }
}
