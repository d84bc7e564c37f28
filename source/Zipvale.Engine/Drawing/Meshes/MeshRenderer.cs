using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Draws the mesh of the <see cref="MeshFilter"/> on the same object.</summary>
[Requires(typeof(MeshFilter))]
public sealed class MeshRenderer : Renderer
{
    private MeshFilter? _filter;

    /// <summary>Not drawn by a camera that is further away than this.</summary>
    public float MaxDistance { get; set; } = float.PositiveInfinity;

    public override Bounds LocalBounds =>
        Filter.OrNull()?.SharedMesh is { IsDestroyed: false } mesh ? mesh.Bounds : default;

    private MeshFilter? Filter => _filter != null ? _filter : _filter = SceneObject.GetComponent<MeshFilter>();

    protected internal override void Draw(DrawList list)
    {
        var isNear = Vector3.DistanceSquared(Transform.LocalToWorld.Translation, list.Eye) < MaxDistance * MaxDistance;
        if (isNear && Filter != null && Filter.SharedMesh != null && SharedMaterial != null)
        {
            list.Add(Filter.SharedMesh, SharedMaterial, Transform.LocalToWorld, Tint, SortingDepth(list));
        }
    }

    private protected override void PrepareLevels() => Filter.OrNull()?.SharedMesh?.Levels.Prepare();
}
