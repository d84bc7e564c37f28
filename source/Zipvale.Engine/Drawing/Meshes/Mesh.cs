using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>
/// A surface of triangles, whose vertices run clockwise when seen from the front. Returned spans are valid until the
/// next write; written data is copied, into reused memory.
/// </summary>
public sealed class Mesh : EngineObject
{
    private static int s_lastNumber;

    private readonly GpuMesh _gpu = new();
    private readonly List<Vector3> _vertices = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Vector2> _uv = [];
    private readonly List<Color32> _colors = [];
    private readonly List<Surface> _surfaces = [];
    private readonly List<int> _triangles = [];
    private Bounds? _bounds;
    private MeshLevels? _levels;

    /// <summary>A square of side 1 around the origin that faces -z. Shared: never write to it.</summary>
    public static Mesh Quad { get; } = Rectangle(1, 1);

    /// <summary>Changing the number of vertices clears all other data, so set the vertices first.</summary>
    public ReadOnlySpan<Vector3> Vertices
    {
        get => CollectionsMarshal.AsSpan(_vertices);
        set
        {
            if (value.Length != _vertices.Count)
            {
                _normals.Clear();
                _uv.Clear();
                _colors.Clear();
                _surfaces.Clear();
                _triangles.Clear();
            }

            Write(_vertices, value);
            _bounds = null;
        }
    }

    /// <summary>One for each vertex, or none.</summary>
    public ReadOnlySpan<Vector3> Normals
    {
        get => CollectionsMarshal.AsSpan(_normals);
        set => WritePerVertex(_normals, value);
    }

    public ReadOnlySpan<Vector2> Uv
    {
        get => CollectionsMarshal.AsSpan(_uv);
        set => WritePerVertex(_uv, value);
    }

    /// <summary>White where there are none.</summary>
    public ReadOnlySpan<Color32> Colors
    {
        get => CollectionsMarshal.AsSpan(_colors);
        set => WritePerVertex(_colors, value);
    }

    /// <summary>Matte where there are none.</summary>
    public ReadOnlySpan<Surface> Surfaces
    {
        get => CollectionsMarshal.AsSpan(_surfaces);
        set => WritePerVertex(_surfaces, value);
    }

    /// <summary>Three vertex indices for each triangle.</summary>
    public ReadOnlySpan<int> Triangles
    {
        get => CollectionsMarshal.AsSpan(_triangles);
        set
        {
            if (IndexOfStray(value, _vertices.Count) is >= 0 and var stray)
            {
                throw new ArgumentException($"{this} has no vertex {value[stray]}.", nameof(value));
            }

            Write(_triangles, value);
        }
    }

    /// <summary>Computed from the vertices unless set; setting the vertices discards the value.</summary>
    public Bounds Bounds
    {
        get => _bounds ??= BoundsOf(Vertices);
        set => _bounds = value;
    }

    /// <summary>Whether simplifying keeps the open edges in place, because they meet those of other meshes.</summary>
    public bool KeepsOutline { get; set; }

    /// <summary>A divisor for the error that is allowed when the mesh is simplified.</summary>
    public float Precision { get; set; } = 1;

    internal GpuMesh Gpu => _gpu;

    internal MeshLevels Levels => _levels ??= new MeshLevels(this);

    /// <summary>Sort key that groups draw calls of the same mesh.</summary>
    internal int Number { get; } = Interlocked.Increment(ref s_lastNumber);

    /// <summary>The filter that owns this private copy.</summary>
    internal MeshFilter? Owner { get; init; }

    /// <summary>Creates a rectangle around the origin that faces -z and shows the whole texture.</summary>
    public static Mesh Rectangle(float width, float height)
    {
        var (x, y) = (width / 2, height / 2);
        return new Mesh
        {
            Name = "Rectangle",
            Vertices = [new(-x, -y, 0), new(-x, y, 0), new(x, y, 0), new(x, -y, 0)],
            Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
    }

    public void Clear()
    {
        Vertices = [];
    }

    /// <summary>Smooth normals from the triangles, weighted by area.</summary>
    public void RecalculateNormals()
    {
        CollectionsMarshal.SetCount(_normals, _vertices.Count);
        var normals = CollectionsMarshal.AsSpan(_normals);
        var vertices = Vertices;
        var triangles = Triangles;
        normals.Clear();
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            var (a, b, c) = (triangles[i], triangles[i + 1], triangles[i + 2]);
            var facing = Vector3.Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
            normals[a] += facing;
            normals[b] += facing;
            normals[c] += facing;
        }

        foreach (ref var normal in normals)
        {
            // NormalizedOrZero would return zero here, because these sums can be very small.
            var length = normal.Length();
            normal = length > 0 ? normal / length : Vector3.UnitY;
        }

        MarkChanged();
    }

    /// <summary>Copies everything except the name.</summary>
    public void CopyFrom(Mesh other)
    {
        (KeepsOutline, Precision) = (other.KeepsOutline, other.Precision);
        Vertices = other.Vertices;
        Normals = other.Normals;
        Uv = other.Uv;
        Colors = other.Colors;
        Surfaces = other.Surfaces;
        Triangles = other.Triangles;
        _bounds = other._bounds;
    }

    public override EngineObject Clone()
    {
        var copy = new Mesh { Name = Name };
        copy.CopyFrom(this);
        return copy;
    }

    /// <summary>Joins meshes into this one, each placed by its matrix.</summary>
    public void Combine(ReadOnlySpan<(Mesh Mesh, Matrix4x4 Placement)> parts)
    {
        var builder = new MeshBuilder();
        foreach (var (mesh, placement) in parts)
        {
            builder.Add(mesh, placement);
        }

        builder.WriteTo(this);
    }

    internal override void DestroySelf()
    {
        _gpu.Release();
        base.DestroySelf();
    }

    /// <summary>This and the next method are optimised at the first call, as models are made during loading.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static int IndexOfStray(ReadOnlySpan<int> indices, int vertexCount)
    {
        for (var i = 0; i < indices.Length; i++)
        {
            if ((uint)indices[i] >= (uint)vertexCount)
            {
                return i;
            }
        }

        return -1;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Bounds BoundsOf(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
        {
            return default;
        }

        var (min, max) = (points[0], points[0]);
        foreach (var point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }

        return Bounds.FromMinMax(min, max);
    }

    private void WritePerVertex<T>(List<T> store, ReadOnlySpan<T> values)
    {
        if (values.Length != 0 && values.Length != _vertices.Count)
        {
            throw new ArgumentException($"{this} has {_vertices.Count} vertices, not {values.Length}.", nameof(values));
        }

        Write(store, values);
    }

    private void Write<T>(List<T> store, ReadOnlySpan<T> values)
    {
        ThrowIfDestroyed();
        store.Clear();
        store.AddRange(values);
        MarkChanged();
    }

    private void MarkChanged()
    {
        _gpu.IsOutdated = true;
        _levels?.Forget();
    }
}
