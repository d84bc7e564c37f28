/*
 * Looks up, by name, a mesh for each MeshFilter that has none, inactive ones included, assigns it
 * and activates the object, and logs the names that have no entry.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>An authoring tool: gives objects that have lost their mesh the one listed for their name.</summary>
public sealed class MeshUpdater : Component
{
    internal List<NameToMesh> _nameToMesh = [];

    public void UpdateAllMeshes()
    {
        var meshes = new Dictionary<string, Mesh?>();
        // If a name is listed twice, TryAdd keeps the first entry, where Add would throw.
        _nameToMesh.ForEach(entry => meshes.TryAdd(entry.Name, entry.Mesh));
        foreach (var filter in Scenes.FindComponents<MeshFilter>(includeInactive: true))
        {
            if (filter.SharedMesh != null)
            {
                continue;
            }

            // A numbered copy shares the entry of the plain name: in "Tree (2)" the bracket opens
            // at index 5, so the first 4 characters are kept, which also drops the space.
            if (meshes.TryGetValue(WithoutCopyNumber(filter.Name), out var mesh))
            {
                filter.SharedMesh = mesh;
                filter.SceneObject.SetActive(true);
            }
            else
            {
                Log.Info("Missing Mesh On " + filter.Name);
            }
        }
    }

    /// <summary>Returns "Tree" for "Tree (2)".</summary>
    private static string WithoutCopyNumber(string name) =>
        (name.IndexOf('('), name.LastIndexOf(')')) is (> 0 and var open, var close) && close > open
            ? name[..(open - 1)] + name[(close + 1)..]
            : name;

    [Serializable]
    public sealed class NameToMesh
    {
        public string Name = "";
        public Mesh? Mesh;
    }
}
