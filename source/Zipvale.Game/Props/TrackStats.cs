/*
 * Gathers the shared meshes and materials at and below a root and derives totals, distinct counts
 * and names from them. Each call searches the hierarchy afresh, and filters or renderers without
 * an asset are dropped before anything is counted.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Statistics of the active objects at and below a root (an authoring tool for tracks).</summary>
public static class TrackStats
{
    /// <summary>
    /// Counts a mesh once per filter: two filters sharing a mesh of 100 vertices give 200, while
    /// GetUniqueMeshCount gives 1.
    /// </summary>
    public static int GetVertexCount(SceneObject root) => Meshes(root).Sum(static mesh => mesh.Vertices.Length);

    public static int GetUniqueMaterialCount(SceneObject root) => Materials(root).Distinct().Count();

    public static int GetUniqueMeshCount(SceneObject root) => Meshes(root).Distinct().Count();

    /// <summary>
    /// Duplicates are removed before the names are read, so two different materials with one name
    /// list it twice.
    /// </summary>
    public static List<string> GetUniqueMaterialNames(SceneObject root) =>
        [.. Materials(root).Distinct().Select(static material => material.Name)];

    public static List<string> GetUniqueMeshNames(SceneObject root) =>
        [.. Meshes(root).Distinct().Select(static mesh => mesh.Name)];

    private static IEnumerable<Mesh> Meshes(SceneObject root) =>
        root.GetComponentsInChildren<MeshFilter>().Select(static filter => filter.SharedMesh.OrNull()).OfType<Mesh>();

    private static IEnumerable<Material> Materials(SceneObject root) =>
        root.GetComponentsInChildren<Renderer>()
            .Select(static renderer => renderer.SharedMaterial.OrNull())
            .OfType<Material>();
}
