namespace Zipvale.Engine;

/// <summary>Holds the mesh that a <see cref="MeshRenderer"/> on the same object draws.</summary>
public sealed class MeshFilter : Component, IStoredCallbacks
{
    /// <summary>The mesh itself, perhaps shared with other objects.</summary>
    public Mesh? SharedMesh { get; set; }

    /// <summary>
    /// A copy that belongs to this object alone, made at the first read; it is destroyed with the component.
    /// </summary>
    public Mesh Mesh
    {
        get
        {
            if (SharedMesh == null || !ReferenceEquals(SharedMesh.Owner, this))
            {
                SharedMesh = OwnCopy(SharedMesh);
            }

            return SharedMesh;
        }
        set => SharedMesh = value;
    }

    void IStoredCallbacks.OnBeforeSerialize() { }

    /// <summary>
    /// Gives a copied object its own copy of the original's private mesh. Otherwise it would change that mesh, and lose
    /// it when the original is destroyed.
    /// </summary>
    void IStoredCallbacks.OnAfterDeserialize()
    {
        if (SharedMesh != null && SharedMesh.Owner is not null)
        {
            SharedMesh = OwnCopy(SharedMesh);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (SharedMesh != null && ReferenceEquals(SharedMesh.Owner, this))
        {
            DestroyNow(SharedMesh);
        }
    }

    private Mesh OwnCopy(Mesh? original)
    {
        var copy = new Mesh { Owner = this };
        if (original != null)
        {
            copy.Name = original.Name;
            copy.CopyFrom(original);
        }

        return copy;
    }
}
