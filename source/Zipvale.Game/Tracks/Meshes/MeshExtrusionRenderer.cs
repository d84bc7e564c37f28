using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Draws a cross-section along a path: rails, the bed, walls. The mesh is made while the track is built and stays as it is
/// during a race.
/// </summary>
[Requires(typeof(MeshRenderer))]
public sealed class MeshExtrusionRenderer : Component
{
    /// <summary>How far before and behind a ring the path is looked at to find its direction.</summary>
    private const float Glance = 3;

    internal TrackPath? _path;

    /// <summary>Seen along the path, its triangles run clockwise. Where they have no neighbour is the outline.</summary>
    internal Mesh? _silhouetteShape;

    internal Vector3 _vertexOffset;

    /// <summary>Rings for each unit of length.</summary>
    internal float _trackDefinition = 0.1f;

    /// <summary>The parts of the path that are drawn, as ratios.</summary>
    internal List<(float From, float To)> _stretches = [(0, 1)];

    public void UpdateMesh()
    {
        if (_path == null || _silhouetteShape == null)
        {
            return;
        }

        var surface = new MeshBuilder();
        var outline = ProcessSilhouetteShape(_silhouetteShape.Triangles);
        foreach (var (from, to) in _stretches)
        {
            Sweep(surface, outline, from, to);
        }

        GetComponent<MeshFilter>()!.SharedMesh = surface.ToMesh(_path.Name);
    }

    /// <summary>The edges that belong to one triangle only, each in the direction in which the triangle runs.</summary>
    internal static List<(int A, int B)> ProcessSilhouetteShape(ReadOnlySpan<int> triangles)
    {
        var edges = new List<(int A, int B)>();
        for (var i = 0; i < triangles.Length; i++)
        {
            var next = i % 3 == 2 ? i - 2 : i + 1;
            if (!edges.Remove((triangles[next], triangles[i])))
            {
                edges.Add((triangles[i], triangles[next]));
            }
        }

        return edges;
    }

    private void Sweep(MeshBuilder surface, List<(int A, int B)> outline, float from, float to)
    {
        var quads = Math.Max(1, (int)MathF.Ceiling(_path!.Length * (to - from) * _trackDefinition));
        var first = surface.VertexCount;
        for (var ring = 0; ring <= quads; ring++)
        {
            var placement = PlacementAt(from + (to - from) * ring / quads);
            // Every face has its own vertices, so that the light shows the edges between them.
            foreach (var (a, b) in outline)
            {
                var before = surface.VertexCount - outline.Count * 2;
                Add(surface, a, placement);
                Add(surface, b, placement);
                if (ring > 0)
                {
                    surface.AddQuad(before, before + outline.Count * 2, before + outline.Count * 2 + 1, before + 1);
                }
            }
        }

        Close(surface, PlacementAt(from), isEnd: false);
        Close(surface, PlacementAt(to), isEnd: true);
    }

    private void Close(MeshBuilder surface, in Matrix4x4 placement, bool isEnd)
    {
        var first = surface.VertexCount;
        var triangles = _silhouetteShape!.Triangles;
        for (var i = 0; i < _silhouetteShape.Vertices.Length; i++)
        {
            Add(surface, i, placement);
        }

        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (b, c) = (triangles[i + 1], triangles[i + 2]);
            surface.AddTriangle(first + triangles[i], first + (isEnd ? c : b), first + (isEnd ? b : c));
        }
    }

    private void Add(MeshBuilder surface, int vertex, in Matrix4x4 placement)
    {
        var shape = _silhouetteShape!;
        surface.Add(
            Vector3.Transform(shape.Vertices[vertex] + _vertexOffset, placement),
            default,
            default,
            shape.Colors.IsEmpty ? null : shape.Colors[vertex],
            shape.Surfaces.IsEmpty ? null : shape.Surfaces[vertex]
        );
    }

    private Matrix4x4 PlacementAt(float ratio)
    {
        var placement = Matrix4x4.CreateFromQuaternion(RotationAt(_path!, ratio));
        placement.Translation = _path!.GetPointOnPath(ratio);
        return placement * Transform.WorldToLocal;
    }

    /// <summary>Along the path and leaning with it. At the ends the anchors tell the way, so that neighbours meet evenly.</summary>
    internal static Quaternion RotationAt(TrackPath path, float ratio)
    {
        var glance = Glance / path.Length;
        var forward =
            ratio <= 0 && path.StartAnchor.OrNull() is { } start ? -start.Transform.Forward
            : ratio >= 1 && path.EndAnchor.OrNull() is { } end ? end.Transform.Forward
            : path.GetPointOnPath(ratio + glance) - path.GetPointOnPath(ratio - glance);
        return Rotations.Look(forward, path.GetUp(ratio));
    }
}
