using System.Globalization;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A flat shape given by its outline in the object's x-y plane. It builds the meshes of the renderer and the collider
/// on the same object; after changing the outline, call <see cref="Refresh"/> to update them.
/// </summary>
[Requires(typeof(MeshFilter), typeof(MeshRenderer), typeof(MeshCollider))]
public class Polygon : Component
{
    /// <summary>
    /// Whether the texture is stretched to the shape's width and height; otherwise it keeps its proportions and spans
    /// the shorter side once.
    /// </summary>
    internal bool StretchUV;

    internal bool InvertU;
    internal bool InvertV;

    internal List<Vector3> Vertices = [new(1, 0, 0), new(-0.5f, Sqrt3Half, 0), new(-0.5f, -Sqrt3Half, 0)];

    /// <summary>The world plane onto which the shape and the points to test are projected.</summary>
    internal PlaneType ProjectedPlane = PlaneType.Xy;

    internal bool UseColliderDepth;

    /// <summary>Thickness along the local z axis.</summary>
    internal float ColliderDepth = 1;

    internal bool _render;

    private const float Sqrt3Half = 0.8660254f;

    private int[]? _triangulationIndices;
    private Vector2[] _projectedVertices = [];
    private Mesh? _mesh;
    private Mesh? _colliderMesh;

    public int VerticesCount => Vertices.Count;

    private Vector2[] Outline => [.. Vertices.Select(vertice => vertice.XY())];

    /// <summary>
    /// Whether the outline could be triangulated. That fails when it repeats a corner, and usually when it crosses
    /// itself.
    /// </summary>
    public bool IsValid => _triangulationIndices is not null;

    /// <summary>The length of the outline in world space, without the edge that closes it.</summary>
    public float Length
    {
        get
        {
            var length = 0f;
            for (var i = 1; i < Vertices.Count; i++)
            {
                length += Vector3.Distance(ToWorldSpaceVertice(i - 1), ToWorldSpaceVertice(i));
            }

            return length;
        }
    }

    /// <summary>Whether the shape is drawn.</summary>
    public bool Render
    {
        get => _render;
        set
        {
            if (value && !_render)
            {
                Refresh();
            }

            _render = value;
            GetComponent<MeshRenderer>()!.IsEnabled = value;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Refresh();
    }

    public void Refresh()
    {
        Triangulate();
        CreateMesh();
    }

    public void Triangulate()
    {
        ProjectVertices();
        _triangulationIndices = Triangulate(Outline);
    }

    /// <summary>
    /// Builds the mesh and the collider. Both stay as they are if the outline could not be triangulated.
    /// </summary>
    public void CreateMesh()
    {
        if (_triangulationIndices is null)
        {
            return;
        }

        if (_mesh == null)
        {
            _mesh = new Mesh { Name = InstanceId.ToString(CultureInfo.InvariantCulture) };
        }

        _mesh.Vertices = Vertices.ToArray();
        _mesh.Uv = MakeUV();
        _mesh.Triangles = _triangulationIndices;
        _mesh.RecalculateNormals();
        GetComponent<MeshFilter>()!.SharedMesh = _mesh;
        CreateCollider(_mesh);
        GetComponent<MeshRenderer>()!.IsEnabled = _render;
    }

    /// <summary>
    /// Gives the collider the mesh or, with <see cref="UseColliderDepth"/>, a thick one with the same outline.
    /// </summary>
    public void CreateCollider(Mesh mesh)
    {
        if (UseColliderDepth && _triangulationIndices is not null)
        {
            if (_colliderMesh == null)
            {
                _colliderMesh = new Mesh { Name = GetMeshColliderName() };
            }

            mesh = _colliderMesh;
            var half = new Vector3(0, 0, ColliderDepth / 2);
            mesh.Vertices = Vertices
                .Select(vertice => vertice - half)
                .Concat(Vertices.Select(vertice => vertice + half))
                .ToArray();
            mesh.Triangles = MakeThick(_triangulationIndices);
            mesh.RecalculateNormals();
        }

        GetComponent<MeshCollider>()!.Mesh = mesh;
    }

    public void ProjectVertices() => _projectedVertices = [.. GetWorldSpaceVertices().Select(ToVector2)];

    public Vector2 ToVector2(Vector3 vertice) => Plane.ToVector2(vertice, ProjectedPlane);

    /// <summary>
    /// Whether a point of the world lies in the shape when both are projected. Always false when the projection shows
    /// the shape from behind.
    /// </summary>
    public bool IsInside(Vector3 position)
    {
        var point = ToVector2(position);
        var indices = _triangulationIndices ?? [];
        for (var i = 0; i < indices.Length; i += 3)
        {
            if (Triangle.IsInside(Corner(i + 2), Corner(i + 1), Corner(i), point))
            {
                return true;
            }
        }

        return false;

        Vector2 Corner(int index) => ToVector2(ToWorldSpaceVertice(indices[index]));
    }

    /// <summary>Returns a random point of the projected shape, as it was when it was last triangulated.</summary>
    public Vector2 GetRandomPoint() => GetRandomPoint(_projectedVertices, _triangulationIndices);

    public void SetVertice(int index, Vector2 vertice)
    {
        if (index >= 0 && index < Vertices.Count)
        {
            Vertices[index] = new Vector3(vertice, 0);
        }
    }

    public void SetVertice(int index, Vector3 vertice) => SetVertice(index, vertice.XY());

    public Vector3[] GetWorldSpaceVertices() => [.. Vertices.Select(ToWorldSpaceVertice)];

    public Vector3 ToWorldSpaceVertice(int index) => ToWorldSpaceVertice(Vertices[index]);

    public Vector3 ToWorldSpaceVertice(Vector3 vertice) => Transform.PointToWorld(vertice);

    public Vector3 ToLocalSpaceVertice(Vector3 vertice) => Transform.PointToLocal(vertice);

    public string GetMeshColliderName() => string.Create(CultureInfo.InvariantCulture, $"{InstanceId} (Collider)");

    /// <summary>
    /// Triangulates an outline by ear clipping: three vertex indices for each triangle, clockwise. Null when it has
    /// fewer than three vertices or repeats one, and usually when it crosses itself.
    /// </summary>
    public static int[]? Triangulate(Vector2[] vertices)
    {
        if (vertices.Length < 3)
        {
            return null;
        }

        var remaining = Enumerable.Range(0, vertices.Length).ToArray();
        if (ComputeArea(vertices) <= 0)
        {
            Array.Reverse(remaining);
        }

        var indices = new List<int>();
        var count = vertices.Length;
        var attempts = 2 * count;
        var v = count - 1;
        while (count > 2)
        {
            if (attempts-- <= 0)
            {
                return null;
            }

            var u = v < count ? v : 0;
            v = u + 1 < count ? u + 1 : 0;
            var w = v + 1 < count ? v + 1 : 0;
            if (Snip(vertices, u, v, w, count, remaining))
            {
                indices.AddRange([remaining[u], remaining[v], remaining[w]]);
                Array.Copy(remaining, v + 1, remaining, v, count - v - 1);
                count--;
                attempts = 2 * count;
            }
        }

        indices.Reverse();
        return [.. indices];
    }

    /// <summary>Returns the signed area, which is positive when the outline runs counter-clockwise.</summary>
    public static float ComputeArea(Vector2[] vertices)
    {
        var area = 0f;
        for (int p = vertices.Length - 1, q = 0; q < vertices.Length; p = q++)
        {
            area += vertices[p].X * vertices[q].Y - vertices[q].X * vertices[p].Y;
        }

        return area / 2;
    }

    /// <summary>
    /// Whether the corner u, v, w can be cut off: it points outwards, and no other remaining vertex lies in it. The
    /// first n entries of `vertexArray` are the remaining vertices; u, v and w are positions among them.
    /// </summary>
    public static bool Snip(Vector2[] vertices, int u, int v, int w, int n, int[] vertexArray)
    {
        var (a, b, c) = (vertices[vertexArray[u]], vertices[vertexArray[v]], vertices[vertexArray[w]]);
        if (Triangle.Turn(a, b, c) < float.Epsilon)
        {
            return false;
        }

        for (var p = 0; p < n; p++)
        {
            if (p != u && p != v && p != w && Triangle.IsInside(a, b, c, vertices[vertexArray[p]]))
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>
    /// A random point in a random triangle. Small triangles are as likely as large ones. NaN without triangulation.
    /// </summary>
    public static Vector2 GetRandomPoint(Vector2[] vertices, int[]? triangulationIndices)
    {
        if (triangulationIndices is null)
        {
            return new Vector2(float.NaN);
        }

        var first = 3 * Dice.Range(0, triangulationIndices.Length / 3);
        return Triangle.GetRandomPoint(
            vertices[triangulationIndices[first]],
            vertices[triangulationIndices[first + 1]],
            vertices[triangulationIndices[first + 2]]
        );
    }

    /// <summary>A regular polygon with its corners on the unit circle.</summary>
    public static Vector3[] GenerateUnitCircle(int verticesCount)
    {
        var vertices = new Vector3[verticesCount];
        var angle = MathF.Tau / verticesCount;
        for (var i = 0; i < vertices.Length; i++)
        {
            vertices[i] = new Vector3(MathF.Cos(angle * i), MathF.Sin(angle * i), 0);
        }

        return vertices;
    }

    /// <summary>
    /// Returns the triangles of the thick shape: the front, the back, and two for each edge between them. All face
    /// outwards.
    /// </summary>
    private int[] MakeThick(int[] front)
    {
        var count = Vertices.Count;
        var isClockwise = ComputeArea(Outline) <= 0;
        var sides = Enumerable
            .Range(0, count)
            .SelectMany(i =>
            {
                var next = (i + 1) % count;
                var (a, b) = isClockwise ? (i, next) : (next, i);
                return new[] { a, count + a, count + b, a, count + b, b };
            });
        return [.. front, .. front.Reverse().Select(index => index + count), .. sides];
    }

    private Vector2[] MakeUV()
    {
        var min = Vertices.Aggregate(Vector3.Min).XY();
        var size = Vertices.Aggregate(Vector3.Max).XY() - min;
        var span = StretchUV ? size : new Vector2(MathF.Min(size.X, size.Y));
        return
        [
            .. Vertices.Select(vertice =>
            {
                var uv = (vertice.XY() - min) / span;
                return new Vector2(InvertU ? 1 - uv.X : uv.X, InvertV ? 1 - uv.Y : uv.Y);
            }),
        ];
    }
}
