using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Base of components that cameras draw: it has a bounding box, a material, and adds its draw calls. Its object's layer
/// decides which cameras draw it.
/// </summary>
public abstract class Renderer : Component, IStoredCallbacks
{
    private static readonly List<Renderer?> s_active = [];

    /// <summary>Renderers that became active since the last frame was drawn.</summary>
    private static readonly List<Renderer> s_fresh = [];
    private static int s_gapCount;

    private int _slot = -1;

    /// <summary>The material, which other renderers may share: changing it changes their look too.</summary>
    public virtual Material? SharedMaterial { get; set; }

    /// <summary>This renderer's own copy of <see cref="SharedMaterial"/>, made at the first read.</summary>
    public Material Material
    {
        get
        {
            if (SharedMaterial == null)
            {
                throw new InvalidOperationException($"{this} has no material.");
            }

            if (!ReferenceEquals(SharedMaterial.Owner, this))
            {
                SharedMaterial = new Material(SharedMaterial) { Owner = this };
            }

            return SharedMaterial;
        }
        set => SharedMaterial = value;
    }

    /// <summary>
    /// Multiplied with the material's colour, so that renderers which share a material can differ in colour.
    /// </summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Whether the renderer casts a shadow; it can only do so with an opaque, lit material.</summary>
    public bool CastsShadow { get; set; } = true;

    /// <summary>
    /// If set, a mesh or text is sorted as if it lay on the z axis of this transform. It is used for the layers of a
    /// flat object that tilts, such as a card, so that a layer near an edge does not sink behind those below it.
    /// </summary>
    public Transform? SortingAxis { get; set; }

    /// <summary>The bounding box in the world; always up to date, also while the object is inactive.</summary>
    public virtual Bounds Bounds => LocalBounds.Transformed(Transform.LocalToWorld);

    /// <summary>The bounding box in the object's local space.</summary>
    public abstract Bounds LocalBounds { get; }

    /// <summary>All active renderers, in the order of activation. Removed ones may leave gaps.</summary>
    internal static List<Renderer?> Active
    {
        get
        {
            if (s_gapCount > 32 && s_gapCount > s_active.Count / 8)
            {
                CloseGaps();
            }

            return s_active;
        }
    }

    /// <summary>
    /// Adds this renderer's draw calls for a camera or for shadows. Called only if the bounding box is in view.
    /// </summary>
    protected internal abstract void Draw(DrawList list);

    /// <summary>The depth of the renderer's point on <see cref="SortingAxis"/>; null without an axis.</summary>
    private protected float? SortingDepth(DrawList list)
    {
        if (SortingAxis == null)
        {
            return null;
        }

        var height = SortingAxis.PointToLocal(Transform.PointToWorld(LocalBounds.Center)).Z;
        return Vector3.Dot(SortingAxis.PointToWorld(new Vector3(0, 0, height)) - list.Eye, list.Forward);
    }

    /// <summary>
    /// Starts simplifying the meshes of renderers that have just become active, so that the simpler versions are ready
    /// when they are needed.
    /// </summary>
    internal static void PrepareFresh()
    {
        foreach (var renderer in s_fresh)
        {
            if (renderer.IsActiveAndEnabled && renderer.SharedMaterial is { IsSimplifiable: true })
            {
                renderer.PrepareLevels();
            }
        }

        s_fresh.Clear();
    }

    private protected virtual void PrepareLevels() { }

    protected override void OnActivated()
    {
        base.OnActivated();
        _slot = s_active.Count;
        s_active.Add(this);
        if (Graphics.IsStarted && Quality.MeshTolerance > 0)
        {
            s_fresh.Add(this);
        }
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        s_active[_slot] = null;
        s_gapCount++;
        _slot = -1;
    }

    void IStoredCallbacks.OnBeforeSerialize() { }

    /// <summary>A copied object must not change the original's private material, nor lose it with the original.</summary>
    void IStoredCallbacks.OnAfterDeserialize()
    {
        if (SharedMaterial != null && (SharedMaterial.Owner is not null || SharedMaterial.IsOwned))
        {
            SharedMaterial = new Material(SharedMaterial) { Owner = this };
        }
    }

    private static void CloseGaps()
    {
        s_active.RemoveAll(static renderer => renderer is null);
        s_gapCount = 0;
        for (var i = 0; i < s_active.Count; i++)
        {
            s_active[i]!._slot = i;
        }
    }
}
