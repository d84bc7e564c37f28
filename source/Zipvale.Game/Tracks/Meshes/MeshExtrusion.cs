using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// A cross-section that is drawn along a path while the track is built: rails, the bed, walls. Seen along the path, the
/// triangles of the section run clockwise; where they have no neighbour is its outline.
/// </summary>
public sealed class MeshExtrusion(TrackPath path, Mesh silhouetteShape)
{
    /// <summary>How far before and behind a ring the path is looked at to find its direction.</summary>
    private const float Glance = 3;

    /// <summary>Rings for each unit of length.</summary>
    public float TrackDefinition { get; init; } = 0.1f;

    /// <summary>A tunnel stays open at its ends.</summary>
    public bool IsClosed { get; init; } = true;

    /// <summary>Along the path and leaning with it. At the ends the anchors tell the way, so that neighbours meet evenly.</summary>
    public static Quaternion RotationAt(TrackPath path, float ratio)
    {
        var glance = Glance / path.Length;
        var forward =
            ratio <= 0 && path.StartAnchor != null ? -path.StartAnchor.Transform.Forward
            : ratio >= 1 && path.EndAnchor != null ? path.EndAnchor.Transform.Forward
            : path.GetPointOnPath(ratio + glance) - path.GetPointOnPath(ratio - glance);
        return Rotations.Look(forward, path.GetUp(ratio));
    }

    /// <summary>The edges that belong to one triangle only, each in the direction in which the triangle runs.</summary>
    public static List<(int A, int B)> ProcessSilhouetteShape(ReadOnlySpan<int> triangles)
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

    /// <summary>Adds what lies between two ratios of the path to a surface in the world.</summary>
    public void AddTo(MeshBuilder surface, float from = 0, float to = 1)
    {
        var outline = ProcessSilhouetteShape(silhouetteShape.Triangles);
        var quads = Math.Max(1, (int)MathF.Ceiling(path.Length * (to - from) * TrackDefinition));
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

        if (IsClosed)
        {
            Close(surface, PlacementAt(from), isEnd: false);
            Close(surface, PlacementAt(to), isEnd: true);
        }
    }

    private void Close(MeshBuilder surface, in Matrix4x4 placement, bool isEnd)
    {
        var first = surface.VertexCount;
        var triangles = silhouetteShape.Triangles;
        for (var i = 0; i < silhouetteShape.Vertices.Length; i++)
        {
            Add(surface, i, placement);
        }

        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (b, c) = (triangles[i + 1], triangles[i + 2]);
            surface.AddTriangle(first + triangles[i], first + (isEnd ? c : b), first + (isEnd ? b : c));
        }
    }

    private void Add(MeshBuilder surface, int vertex, in Matrix4x4 placement) =>
        surface.Add(
            Vector3.Transform(silhouetteShape.Vertices[vertex], placement),
            default,
            default,
            silhouetteShape.Colors.IsEmpty ? null : silhouetteShape.Colors[vertex],
            silhouetteShape.Surfaces.IsEmpty ? null : silhouetteShape.Surfaces[vertex]
        );

    private Matrix4x4 PlacementAt(float ratio)
    {
        var placement = Matrix4x4.CreateFromQuaternion(RotationAt(path, ratio));
        placement.Translation = path.GetPointOnPath(ratio);
        return placement;
    }
}
