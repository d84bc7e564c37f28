/*
 * Finds solid geometry between a camera and given points. FindObstacle puts one box around the eye
 * and the points, SolidsIn yields the meshes whose bounds meet that box, and the line to each
 * point is moved into the mesh's own space and tested against a tree of its triangles. Trees and
 * the placements of scattered meshes stay in dictionaries as long as the instance lives, while the
 * renderers' matrices are worked out anew for each search.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.WholeGame;

/// <summary>
/// Casts rays at the opaque meshes that a camera draws; particles and transparent objects hide nothing.
/// </summary>
internal sealed class SightLines
{
    private const int FirstSeeThroughQueue = 3000;

    /// <summary>
    /// Trees are in mesh space, so one tree serves all renderers and copies of its mesh.
    /// </summary>
    private readonly Dictionary<Mesh, TriangleTree> _trees = [];
    /// <summary>
    /// Worked out once for each component, so the entries hold only while it and its placements
    /// stay put.
    /// </summary>
    private readonly Dictionary<ScatteredMeshes, (Matrix4x4 ToLocal, Bounds Box)[]> _copies = [];

    /// <summary>The name of an object between the camera and any of the points, or null.</summary>
    /// <param name="own">Renderers to ignore, such as the parts of the train whose face is tested.</param>
    public string? FindObstacle(Camera camera, Vector3[] points, ICollection<MeshRenderer> own)
    {
        var eye = camera.Transform.Position;
        var box = points.Aggregate(new Bounds(eye, Vector3.Zero), static (box, point) => box.Including(point));
        foreach (var (name, mesh, toLocal) in SolidsIn(box, camera.LayerMask, own))
        {
            if (!_trees.TryGetValue(mesh, out var tree))
            {
                _trees[mesh] = tree = new TriangleTree(mesh.Vertices, mesh.Triangles);
            }

            var start = Vector3.Transform(eye, toLocal);
            foreach (var point in points)
            {
                // The way is not normalised, so distance counts in parts of it: 0 is the eye and 1
                // the point. A hit at 0.25 of a way of 40 units lies 10 units from the eye, and
                // counts only if that is beyond the near plane.
                var way = Vector3.TransformNormal(point - eye, toLocal);
                var distance = 1f;
                if (
                    tree.IsHit(start, way, ref distance, out _)
                    && distance * Vector3.Distance(eye, point) > camera.Near
                )
                {
                    return name;
                }
            }
        }

        return null;
    }

    /// <summary>
    /// Runs lazily, so the search ends at the first obstacle found, which need not be the nearest.
    /// </summary>
    private IEnumerable<(string Name, Mesh Mesh, Matrix4x4 ToLocal)> SolidsIn(
        Bounds box,
        int layerMask,
        ICollection<MeshRenderer> own
    )
    {
        foreach (var renderer in Scenes.FindComponents<MeshRenderer>())
        {
            // The layer number picks one bit: layer 3 gives 8. A matrix without an inverse, such
            // as one with zero scale, drops the renderer.
            if (
                renderer.IsActiveAndEnabled
                && renderer.SharedMaterial is { Queue: < FirstSeeThroughQueue }
                && (1 << renderer.SceneObject.Layer & layerMask) != 0
                && renderer.Bounds.Intersects(box)
                && !own.Contains(renderer)
                && Matrix4x4.Invert(renderer.Transform.LocalToWorld, out var toLocal)
            )
            {
                var parent = renderer.Transform.Parent;
                yield return (
                    $"{parent.OrNull()?.Name}/{renderer.Name}",
                    renderer.GetComponent<MeshFilter>()!.SharedMesh!,
                    toLocal
                );
            }
        }

        foreach (var scattered in Scenes.FindComponents<ScatteredMeshes>())
        {
            if (scattered.Mesh is not { } mesh)
            {
                continue;
            }

            if (!_copies.TryGetValue(scattered, out var copies))
            {
                _copies[scattered] = copies = [.. scattered.Placements.Select(copy => Place(scattered, copy))];
            }

            foreach (var copy in copies.Where(copy => copy.Box.Intersects(box)))
            {
                yield return (mesh.Name, mesh, copy.ToLocal);
            }
        }
    }

    private static (Matrix4x4 ToLocal, Bounds Box) Place(ScatteredMeshes scattered, ScatteredMesh copy)
    {
        // Vectors are rows here, so the copy's own matrix applies first and the component's
        // second.
        var toWorld = copy.ToMatrix() * scattered.Transform.LocalToWorld;
        Matrix4x4.Invert(toWorld, out var toLocal);
        return (toLocal, scattered.Mesh!.Bounds.Transformed(toWorld));
    }
}
