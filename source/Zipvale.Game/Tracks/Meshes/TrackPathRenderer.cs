using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Builds a mesh along a path, ring after ring. This base class builds a flat ribbon.</summary>
[Requires(typeof(MeshRenderer))]
public class TrackPathRenderer : BasePathRenderer
{
    public const string MESH_NAME = "TrackMesh";

    /// <summary>In local space: the object's scale determines the final width.</summary>
    public const float WIDTH = 1.5f;

    public const float HALF_WIDTH = WIDTH / 2;

    /// <summary>
    /// Start of the mesh, as a ratio of the path. The mesh can leave out the gap of a jump, for example.
    /// </summary>
    internal float _startRatio;

    internal float _endRatio = 1;

    /// <summary>The generated mesh; null before it is built.</summary>
    public Mesh? Mesh { get; private set; }

    public MeshFilter Filter => GetComponent<MeshFilter>()!;

    protected override void OnCreate()
    {
        base.OnCreate();
        Initialize();
        UpdateMesh();
    }

    public override void UpdateMesh()
    {
        base.UpdateMesh();
        if (_path != null)
        {
            UpdateMesh(CreateMesh(GetQuadCount(_trackDefinition)));
        }
    }

    public virtual void UpdateMesh(Mesh? mesh)
    {
        Mesh = mesh;
        Filter.SharedMesh = mesh;
    }

    public virtual string GetMeshName() => MESH_NAME + SceneObject.GetHashCode();

    public int GetQuadCount(float definition) =>
        Math.Max(1, (int)MathF.Ceiling(_path!.Length * (_endRatio - _startRatio) * definition));

    protected virtual Mesh CreateMesh(int quadCount)
    {
        var surface = new MeshBuilder();
        for (var ring = 0; ring <= quadCount; ring++)
        {
            AddVertices(ring, Interpolation.Lerp(_startRatio, _endRatio, (float)ring / quadCount), surface);
        }

        AddEnds(surface);
        return surface.ToMesh(GetMeshName());
    }

    /// <summary>Adds the ring at a ratio of the path, and the faces between it and the previous ring.</summary>
    protected virtual void AddVertices(int index, float ratio, MeshBuilder surface)
    {
        var (position, rotation) = PlacementAt(ratio);
        var (right, up) = (Vector3.Transform(Vector3.UnitX, rotation), Vector3.Transform(Vector3.UnitY, rotation));
        surface.Add(position + right * HALF_WIDTH, up, new Vector2(ratio, 1));
        var last = surface.Add(position - right * HALF_WIDTH, up, new Vector2(ratio, 0));
        if (index > 0)
        {
            surface.AddQuad(last - 3, last - 2, last, last - 1);
        }
    }

    /// <summary>Called after the last ring was added.</summary>
    protected virtual void AddEnds(MeshBuilder surface) { }

    /// <summary>Returns the path's position and rotation at a ratio, in local space.</summary>
    protected (Vector3 Position, Quaternion Rotation) PlacementAt(float ratio) =>
        (
            Transform.PointToLocal(_path!.GetPointOnPath(ratio)),
            Quaternion.Inverse(Transform.Rotation) * _path.GetRotation(ratio)
        );
}
