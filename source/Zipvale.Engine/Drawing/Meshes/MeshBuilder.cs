/*
 * Gathers geometry in parallel lists that stay in step, because a vertex enters only through the
 * first Add, which appends one entry to each per-vertex list. Whole meshes are appended through
 * the same method, with their triangle indices shifted past the vertices already present. WriteTo
 * copies the result into a mesh and leaves the lists filled, so more can be added and written
 * again until Clear.
 */
using System.Numerics;

namespace Zipvale.Engine;

/// <summary>Collects vertices and triangles one by one and writes them into a mesh; usable again after a clear.</summary>
public sealed class MeshBuilder
{
    private readonly List<Vector3> _vertices = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Vector2> _uv = [];
    private readonly List<Color32> _colors = [];
    private readonly List<Surface> _surfaces = [];
    private readonly List<int> _triangles = [];

    public int VertexCount => _vertices.Count;

    /// <summary>Adds a vertex and returns its number.</summary>
    public int Add(
        Vector3 position,
        Vector3 normal = default,
        Vector2 uv = default,
        Color32? color = null,
        Surface? surface = null
    )
    {
        _vertices.Add(position);
        _normals.Add(normal);
        _uv.Add(uv);
        _colors.Add(color ?? Color32.White);
        _surfaces.Add(surface ?? Surface.Matte);
        return _vertices.Count - 1;
    }

    /// <summary>A triangle whose vertices run clockwise, seen from its front.</summary>
    public void AddTriangle(int a, int b, int c)
    {
        // Indices are not checked here, so a triangle may precede its vertices; the mesh's
        // Triangles setter throws on a stray index in WriteTo.
        _triangles.Add(a);
        _triangles.Add(b);
        _triangles.Add(c);
    }

    /// <summary>Four corners, clockwise.</summary>
    public void AddQuad(int a, int b, int c, int d)
    {
        // Splits along the diagonal from a to c: corners 0, 1, 2, 3 give 0, 1, 2 and 0, 2, 3.
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }

    /// <summary>Another mesh, placed by a matrix.</summary>
    public void Add(Mesh mesh, in Matrix4x4 placement)
    {
        var first = _vertices.Count;
        var vertices = mesh.Vertices;
        var normals = mesh.Normals;
        var uv = mesh.Uv;
        var colors = mesh.Colors;
        var surfaces = mesh.Surfaces;
        // The inverse transpose keeps normals perpendicular under uneven scaling: doubling x turns
        // (1, 1, 0) into (0.5, 1, 0) before normalising. A matrix without an inverse, such as one
        // that flattens an axis, is used as it is.
        var forNormals = Matrix4x4.Invert(placement, out var inverse) ? Matrix4x4.Transpose(inverse) : placement;
        for (var i = 0; i < vertices.Length; i++)
        {
            Add(
                Vector3.Transform(vertices[i], placement),
                normals.IsEmpty ? default : Vector3.TransformNormal(normals[i], forNormals).NormalizedOrZero(),
                uv.IsEmpty ? default : uv[i],
                colors.IsEmpty ? null : colors[i],
                surfaces.IsEmpty ? null : surfaces[i]
            );
        }

        // Without the swap, a mirrored part would show its inside.
        var isMirrored = placement.GetDeterminant() < 0;
        var triangles = mesh.Triangles;
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            // With 10 vertices already present, triangle 0, 1, 2 becomes 10, 11, 12, or 10, 12, 11
            // when mirrored.
            AddTriangle(
                first + triangles[i],
                first + triangles[isMirrored ? i + 2 : i + 1],
                first + triangles[isMirrored ? i + 1 : i + 2]
            );
        }
    }

    /// <summary>Replaces the mesh's content. The normals are computed if no vertex has one.</summary>
    public void WriteTo(Mesh mesh)
    {
        // Vertices go first, because a changed count clears the mesh's other data and the other
        // setters check against it.
        mesh.Vertices = Span(_vertices);
        mesh.Uv = Span(_uv);
        mesh.Colors = Span(_colors);
        mesh.Surfaces = Span(_surfaces);
        mesh.Triangles = Span(_triangles);
        // Computing needs the triangles written above. If even one vertex has a normal, the zero
        // normals of the others are kept.
        if (_normals.TrueForAll(static normal => normal == default))
        {
            mesh.RecalculateNormals();
        }
        else
        {
            mesh.Normals = Span(_normals);
        }
    }

    public Mesh ToMesh(string name = "")
    {
        var mesh = new Mesh { Name = name };
        WriteTo(mesh);
        return mesh;
    }

    public void Clear()
    {
        _vertices.Clear();
        _normals.Clear();
        _uv.Clear();
        _colors.Clear();
        _surfaces.Clear();
        _triangles.Clear();
    }

    private static ReadOnlySpan<T> Span<T>(List<T> list) =>
        System.Runtime.InteropServices.CollectionsMarshal.AsSpan(list);
}
