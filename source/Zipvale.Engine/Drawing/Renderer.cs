using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Base of components that cameras draw: it has a bounding box, a material, and adds its draw calls. Its object's layer
/// decides which cameras draw it.
/// </summary>
public abstract class Renderer : Component, IStoredCallbacks
{
    private static readonly List<Renderer?> s_active = [];

    /// <summary>Those that became active since the last frame was drawn.</summary>
    private static readonly List<Renderer> s_fresh = [];
    private static int s_gapCount;

    private int _slot = -1;

    /// <summary>The material itself, perhaps shared with others: writing to it changes them all.</summary>
    public virtual Material? SharedMaterial { get; set; }

    /// <summary>A copy that belongs to this renderer alone, made at the first read.</summary>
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

    /// <summary>Multiplied with the material's colour, for this renderer alone, without a material of its own.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Whether it casts a shadow; only opaque, lit materials do.</summary>
    public bool CastsShadow { get; set; } = true;

    /// <summary>
    /// For the layers of a flat thing that tilts, such as a card: meshes and texts are sorted as if they lay on this
    /// object's z axis, so that a layer near an edge does not sink behind those below it.
    /// </summary>
    public Transform? SortingAxis { get; set; }

    /// <summary>The bounding box in the world; always up to date, also while the object is inactive.</summary>
    public virtual Bounds Bounds => LocalBounds.Transformed(Transform.LocalToWorld);

    /// <summary>The bounding box in its own space.</summary>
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

    /// <summary>Adds the draw calls for a camera. Called only when the camera sees the box.</summary>
    protected internal abstract void Draw(DrawList list);

    /// <summary>The distance from the viewer along <see cref="SortingAxis"/>; null without one.</summary>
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
    /// Starts simplifying the meshes of a scene when it is loaded, so that they are ready when they become visible.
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

    /// <summary>A copied object must not change the original's private material.</summary>
    void IStoredCallbacks.OnAfterDeserialize()
    {
        if (SharedMaterial != null && SharedMaterial.Owner is not null)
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
