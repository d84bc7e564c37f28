/*
 * Sorts a mesh's triangles into nested boxes once, in the constructor, and then answers ray
 * queries from them. `Divide` halves the triangles recursively and appends the nodes depth first,
 * while `IsHit` walks the node list with a small stack of its own. The tree works on its own copy
 * of the mesh data, so a changed mesh needs a new tree.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A bounding volume hierarchy of triangles, so that a ray tests only the few near it.</summary>
internal sealed class TriangleTree
{
    private const int LeafSize = 8;

    private readonly Vector3[] _vertices;
    private readonly int[] _triangles;
    private readonly List<Node> _nodes = [];

    /// <summary>
    /// A leaf has triangles. Any other node has two children: one directly behind it in the list, and one at
    /// `SecondChild`.
    /// </summary>
    private readonly record struct Node(Bounds Bounds, int First, int Count, int SecondChild);

    public TriangleTree(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> triangles)
    {
        _vertices = vertices.ToArray();
        _triangles = triangles.ToArray();
        // With fewer than three indices there are no nodes, and `IsHit` returns false.
        if (_triangles.Length >= 3)
        {
            var order = Enumerable.Range(0, _triangles.Length / 3).ToArray();
            var centers = Array.ConvertAll(order, CenterOf);
            Divide(order, centers, 0, order.Length);
            // Puts the triangles in the order of the leaves, so that each leaf is one unbroken
            // range. The field is assigned only after the whole new array is built, so `triangle`
            // still reads the old numbering.
            _triangles = [.. order.SelectMany(t => new[] { triangle(t, 0), triangle(t, 1), triangle(t, 2) })];
        }

        int triangle(int number, int corner) => _triangles[number * 3 + corner];
    }

    /// <summary>
    /// Returns whether a ray hits a front side closer than `distance`, and sets `distance` to the nearest hit. The
    /// direction may have any length.
    /// </summary>
    public bool IsHit(Vector3 start, Vector3 direction, ref float distance, out Vector3 normal)
    {
        normal = default;
        // Each level leaves at most one more node waiting, and halving gives fewer than 30 levels
        // for any array of indices, so 64 is enough.
        Span<int> open = stackalloc int[64];
        var openCount = 0;
        var isHit = false;
        if (_nodes.Count > 0)
        {
            open[openCount++] = 0;
        }

        while (openCount > 0)
        {
            var index = open[--openCount];
            var node = _nodes[index];
            // `distance` shrinks with each hit, so boxes that begin beyond the nearest one are
            // skipped.
            if (!RayCasts.TouchesBox(start, direction, node.Bounds, distance))
            {
                continue;
            }

            if (node.Count == 0)
            {
                open[openCount++] = node.SecondChild;
                open[openCount++] = index + 1;
                continue;
            }

            for (var i = node.First * 3; i < (node.First + node.Count) * 3; i += 3)
            {
                var (a, b, c) = (_vertices[_triangles[i]], _vertices[_triangles[i + 1]], _vertices[_triangles[i + 2]]);
                if (RayCasts.IsTriangleHit(start, direction, a, b, c, ref distance))
                {
                    isHit = true;
                    // Not of length 1, and in the space of the vertices; `MeshCollider` converts
                    // it.
                    normal = Vector3.Cross(b - a, c - a);
                }
            }
        }

        return isHit;
    }

    private Vector3 CenterOf(int triangle) =>
        (
            _vertices[_triangles[triangle * 3]]
            + _vertices[_triangles[triangle * 3 + 1]]
            + _vertices[_triangles[triangle * 3 + 2]]
        ) / 3;

    private void Divide(int[] order, Vector3[] centers, int first, int count)
    {
        // Starts at a real corner, as an empty box at the origin would stretch the bounds to
        // there. `count` must be at least 1.
        var bounds = new Bounds(_vertices[_triangles[order[first] * 3]], Vector3.Zero);
        for (var i = first; i < first + count; i++)
        {
            for (var corner = 0; corner < 3; corner++)
            {
                bounds = bounds.Including(_vertices[_triangles[order[i] * 3 + corner]]);
            }
        }

        var index = _nodes.Count;
        if (count <= LeafSize)
        {
            _nodes.Add(new Node(bounds, first, count, 0));
            return;
        }

        // Reserves the place before the children are added, so that the first child lands at
        // `index + 1`. With 20 triangles, the root is 0, its first half takes nodes 1 to 3, and
        // `SecondChild` becomes 4.
        _nodes.Add(default);
        var size = bounds.Size;
        var axis =
            size.X >= size.Y && size.X >= size.Z ? 0
            : size.Y >= size.Z ? 1
            : 2;
        // Sorts only this node's part of `order`; `centers` stays indexed by triangle number.
        // Splitting by count rather than position ends the recursion even if all centres coincide.
        Array.Sort(order, first, count, Comparer<int>.Create((a, b) => centers[a][axis].CompareTo(centers[b][axis])));
        Divide(order, centers, first, count / 2);
        _nodes[index] = new Node(bounds, 0, 0, _nodes.Count);
        Divide(order, centers, first + count / 2, count - count / 2);
    }
}
