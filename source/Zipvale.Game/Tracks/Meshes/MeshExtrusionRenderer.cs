using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Extrudes a cross-section along a path: rails, the bed, walls. The section is a flat mesh whose front faces along the
/// path. Its outline is extruded: the edges that belong to one triangle only.
/// </summary>
public class MeshExtrusionRenderer : TrackPathRenderer
{
    /// <summary>
    /// The cross-section, extruded with its colours and surfaces. If it has no normals, the extruded faces are shaded
    /// with hard edges.
    /// </summary>
    internal Mesh? _silhouetteShape;

    /// <summary>Whether a wall closes each end, for track that ends in the air.</summary>
    internal bool _isClosed;

    /// <summary>
    /// The faces between two rings, each as the indices of its two vertices in a ring. A ring has every vertex of the
    /// section twice, so that neighbouring faces share none.
    /// </summary>
    private readonly List<(int A, int B)> _edges = [];

    public bool IsSilhouetteShapeProcessed => _edges.Count > 0;

    private int RingSize => _silhouetteShape!.Vertices.Length * 2;

    public override void UpdateMesh()
    {
        if (!IsSilhouetteShapeProcessed)
        {
            ProcessSilhouetteShape();
        }

        if (IsSilhouetteShapeProcessed)
        {
            base.UpdateMesh();
        }
    }

    /// <summary>Finds the outline of the cross-section: the edges that belong to one triangle only.</summary>
    public void ProcessSilhouetteShape()
    {
        _edges.Clear();
        if (_silhouetteShape == null)
        {
            return;
        }

        var triangles = _silhouetteShape.Triangles;
        for (var i = 0; i < triangles.Length; i++)
        {
            var next = i % 3 == 2 ? i - 2 : i + 1;
            if (!_edges.Remove((triangles[next], triangles[i])))
            {
                _edges.Add((triangles[i], triangles[next]));
            }
        }

        var taken = new bool[_silhouetteShape.Vertices.Length];
        for (var i = 0; i < _edges.Count; i++)
        {
            _edges[i] = (Take(_edges[i].A), Take(_edges[i].B));
        }

        int Take(int vertex)
        {
            var copy = taken[vertex] ? 1 : 0;
            taken[vertex] = true;
            return vertex * 2 + copy;
        }
    }

    /// <summary>Returns the vertices of the first or of the last ring, with their indices in the mesh.</summary>
    public List<(int Index, Vector3 Position)> GetBorderVertices(bool worldSpace, bool startBorder)
    {
        var border = new List<(int, Vector3)>();
        if (Mesh == null || !IsSilhouetteShapeProcessed)
        {
            return border;
        }

        // The last ring is followed by the vertices of both walls, which together are as many as those of a ring.
        var first = startBorder ? 0 : Mesh.Vertices.Length - RingSize * (_isClosed ? 2 : 1);
        for (var i = first; i < first + RingSize; i++)
        {
            border.Add((i, worldSpace ? Filter.Transform.PointToWorld(Mesh.Vertices[i]) : Mesh.Vertices[i]));
        }

        return border;
    }

    /// <summary>Moves each of a ring's vertices halfway towards its partner in another ring.</summary>
    internal void Approach(List<(int Index, Vector3 Position)> border, List<(int Index, Vector3 Position)> other)
    {
        Vector3[] vertices = [.. Mesh!.Vertices];
        for (var i = 0; i < border.Count; i++)
        {
            var middle = (border[i].Position + other[i].Position) / 2;
            vertices[border[i].Index] = Filter.Transform.PointToLocal(middle);
        }

        Mesh.Vertices = vertices;
    }

    protected override void AddVertices(int index, float ratio, MeshBuilder surface)
    {
        var placement = PlacementAt(ratio);
        var before = surface.VertexCount - RingSize;
        for (var i = 0; i < RingSize; i++)
        {
            Add(surface, i / 2, placement, index % 2);
        }

        if (index > 0)
        {
            var after = before + RingSize;
            foreach (var (a, b) in _edges)
            {
                surface.AddQuad(before + a, before + b, after + b, after + a);
            }
        }
    }

    protected override void AddEnds(MeshBuilder surface)
    {
        if (_isClosed)
        {
            AddEnd(surface, _startRatio, looksBack: true);
            AddEnd(surface, _endRatio, looksBack: false);
        }
    }

    private void AddEnd(MeshBuilder surface, float ratio, bool looksBack)
    {
        var placement = PlacementAt(ratio);
        var first = surface.VertexCount;
        for (var i = 0; i < RingSize / 2; i++)
        {
            Add(surface, i, placement, 0);
        }

        var triangles = _silhouetteShape!.Triangles;
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (b, c) = looksBack ? (i + 2, i + 1) : (i + 1, i + 2);
            surface.AddTriangle(first + triangles[i], first + triangles[b], first + triangles[c]);
        }
    }

    private void Add(MeshBuilder surface, int vertex, (Vector3 Position, Quaternion Rotation) placement, float row)
    {
        var shape = _silhouetteShape!;
        var scale = WIDTH / shape.Bounds.Size.X;
        surface.Add(
            placement.Position
                + Vector3.Transform((shape.Vertices[vertex] + _vertexOffset) * scale, placement.Rotation),
            shape.Normals.IsEmpty ? default : Vector3.Transform(shape.Normals[vertex], placement.Rotation),
            (shape.Uv.IsEmpty ? default : shape.Uv[vertex]) + new Vector2(0, row),
            shape.Colors.IsEmpty ? null : shape.Colors[vertex],
            shape.Surfaces.IsEmpty ? null : shape.Surfaces[vertex]
        );
    }
}
