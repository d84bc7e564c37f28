using System.Globalization;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A flat shape given by its outline in the object's x-y plane, which fills itself with triangles for the renderer and
/// the collider beside it. After a change of the outline, <see cref="Refresh"/> brings them in line.
/// </summary>
[Requires(typeof(MeshFilter), typeof(MeshRenderer), typeof(MeshCollider))]
public class Polygon : Component
{
    /// <summary>The texture spans width and height separately; otherwise the shorter side alone spans it once.</summary>
    internal bool StretchUV;

    internal bool InvertU;
    internal bool InvertV;

    internal List<Vector3> Vertices = [new(1, 0, 0), new(-0.5f, Sqrt3Half, 0), new(-0.5f, -Sqrt3Half, 0)];

    /// <summary>Where points of the world are compared with the shape.</summary>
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

    /// <summary>Whether the outline could be filled: one that crosses itself cannot.</summary>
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

    /// <summary>Builds the mesh and the collider. A shape that could not be filled leaves both as they are.</summary>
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

    /// <summary>Makes the given mesh the collider's, or with <see cref="UseColliderDepth"/> a thick one of the same outline.</summary>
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
            mesh.Vertices =
            [
                .. Vertices.Select(vertice => vertice - half),
                .. Vertices.Select(vertice => vertice + half),
            ];
            mesh.Triangles = MakeThick(_triangulationIndices);
            mesh.RecalculateNormals();
        }

        GetComponent<MeshCollider>()!.Mesh = mesh;
    }

    public void ProjectVertices() => _projectedVertices = [.. GetWorldSpaceVertices().Select(ToVector2)];

    public Vector2 ToVector2(Vector3 vertice) => Plane.ToVector2(vertice, ProjectedPlane);

    /// <summary>Whether a point of the world lies in the shape, seen from the front along the projection.</summary>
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

    /// <summary>A point on the projection plane, of the shape as it stood when it was triangulated.</summary>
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
    /// fewer than three vertices or crosses itself.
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

    /// <summary>Positive when the outline runs counter-clockwise.</summary>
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
    /// Whether the corner u, v, w of the first n vertices that remain can be cut off: it points outwards, and no other
    /// vertex lies in it.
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

    /// <summary>A random point in a random triangle, whatever its size; NaN without triangles.</summary>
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

    /// <summary>The front, the back, and between them two triangles for each edge, all of them facing outwards.</summary>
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
