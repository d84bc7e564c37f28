/*
 * Keeps three TrackStats figures for its object and recomputes them in Update when the number of
 * objects in its subtree, itself included, differs from the number at the last Refresh. Swapping a
 * mesh, or adding one object while removing another, leaves that number equal, so Refresh must
 * then be called directly.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Updates the <see cref="TrackStats"/> of its object when the number of objects below it changes.</summary>
public sealed class ChildStats : Component
{
    private int _hierarchyCount;

    public int VertexCount { get; private set; }
    public int UniqueMaterialCount { get; private set; }
    public int UniqueMeshCount { get; private set; }

    protected override void OnCreate() => Refresh();

    protected override void Update()
    {
        if (CountObjects(Transform) != _hierarchyCount)
        {
            Refresh();
        }
    }

    public void Refresh()
    {
        VertexCount = TrackStats.GetVertexCount(SceneObject);
        UniqueMaterialCount = TrackStats.GetUniqueMaterialCount(SceneObject);
        UniqueMeshCount = TrackStats.GetUniqueMeshCount(SceneObject);
        _hierarchyCount = CountObjects(Transform);
    }

    private static int CountObjects(Transform root)
    {
        // Starts at 1 for the root itself: a root with two childless children gives 3.
        var count = 1;
        foreach (var child in root)
        {
            count += CountObjects(child);
        }

        return count;
    }
}
