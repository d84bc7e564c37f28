/*
 * Keeps a mesh on the graphics card and lays out the vertex and instance data that its draw calls
 * read. Bind must come before Draw: it creates the GPU objects, again after a context change, and
 * uploads what is marked outdated. The full mesh and its simpler levels share one index buffer,
 * whose boundaries Draw looks up. Instances come from a buffer that the caller fills, and PointTo
 * selects the first of them between Bind and Draw. The static scratch arrays serve all meshes, so
 * only one upload may run at a time.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Zipvale.Engine;

/// <summary>The vertex and index buffers of a mesh.</summary>
internal sealed class GpuMesh
{
    private static GpuVertex[] s_vertices = new GpuVertex[16384];
    private static ushort[] s_shortIndices = new ushort[65536];

    private readonly GpuObject _vertexArray = new(GpuObject.Kind.VertexArray);
    private readonly GpuObject _vertexBuffer = new(GpuObject.Kind.Buffer);
    private readonly GpuObject _indexBuffer = new(GpuObject.Kind.Buffer);

    /// <summary>Where each level begins among the indices, and where the last one ends.</summary>
    private readonly List<int> _starts = [];
    private DrawElementsType _indexType;

    public bool IsOutdated { get; set; } = true;

    /// <summary>Set when the simpler levels of detail are ready, so that the indices are uploaded again.</summary>
    public bool AreIndicesOutdated { get; set; }

    private int IndexSize => _indexType == DrawElementsType.UnsignedInt ? sizeof(int) : sizeof(ushort);

    /// <summary>Binds the mesh, and uploads its changes.</summary>
    public void Bind(GL gl, Mesh mesh)
    {
        if (_vertexArray.Ensure())
        {
            // New objects are empty even if the mesh has not changed, so everything must be
            // uploaded.
            IsOutdated = true;
            _vertexBuffer.Ensure();
            _indexBuffer.Ensure();
            gl.BindVertexArray(_vertexArray.Handle);
            // Describe records the buffer that is bound at that moment, so this binding must come
            // first.
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer.Handle);
            GpuVertex.Describe(gl);
            GpuInstance.Enable(gl);
            // This binding is part of the vertex array's state. Binding the vertex array restores
            // it later, and UploadIndices and Write rely on that instead of binding the buffer
            // themselves.
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indexBuffer.Handle);
        }
        else
        {
            gl.BindVertexArray(_vertexArray.Handle);
        }

        // A vertex upload also forces an index upload, because the vertex count decides the index
        // width. AreIndicesOutdated alone leaves the vertices untouched.
        if (IsOutdated)
        {
            (IsOutdated, AreIndicesOutdated) = (false, true);
            UploadVertices(gl, mesh);
        }

        if (AreIndicesOutdated)
        {
            AreIndicesOutdated = false;
            UploadIndices(gl, mesh);
        }
    }

    /// <summary>Draws instances of a level of detail of the bound mesh.</summary>
    public void Draw(GL gl, int level, int copies) =>
        Draw(gl, _starts[level], _starts[level + 1] - _starts[level], copies);

    /// <summary>Draws instances of a range of the bound mesh's indices.</summary>
    public unsafe void Draw(GL gl, int first, int count, int copies)
    {
        gl.DrawElementsInstanced(
            PrimitiveType.Triangles,
            (uint)count,
            _indexType,
            (void*)(first * IndexSize),
            (uint)copies
        );
        Graphics.Count(count / 3 * copies);
    }

    /// <summary>
    /// Queues the handles for deletion and sets them to 0, so a later Bind creates new objects and
    /// uploads everything again.
    /// </summary>
    public void Release()
    {
        _vertexArray.Release();
        _vertexBuffer.Release();
        _indexBuffer.Release();
    }

    private unsafe void UploadVertices(GL gl, Mesh mesh)
    {
        var count = mesh.Vertices.Length;
        if (s_vertices.Length < count)
        {
            s_vertices = new GpuVertex[(int)BitOperations.RoundUpToPowerOf2((uint)count)];
        }

        GpuVertex.Pack(mesh, s_vertices);
        // The vertex array does not restore this binding. The scratch array may be longer than the
        // mesh, so only the first count entries are sent.
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertexBuffer.Handle);
        fixed (GpuVertex* first = s_vertices)
        {
            gl.BufferData(
                BufferTargetARB.ArrayBuffer,
                (nuint)(count * sizeof(GpuVertex)),
                first,
                BufferUsageARB.StaticDraw
            );
        }
    }

    private unsafe void UploadIndices(GL gl, Mesh mesh)
    {
        // Up to 65,535 vertices need indices of at most 65,534, which fit 16 bits. IndexSize
        // depends on this, so it is set before any offset is computed.
        _indexType =
            mesh.Vertices.Length > ushort.MaxValue ? DrawElementsType.UnsignedInt : DrawElementsType.UnsignedShort;
        // With 300 indices in the full mesh and simpler levels of 120 and 60, the starts become 0,
        // 300, 420 and 480. Level 1 is then drawn from 300 with 420 - 300 = 120 indices.
        _starts.Clear();
        _starts.Add(0);
        _starts.Add(mesh.Triangles.Length);
        var simpler = mesh.Levels.Simpler;
        foreach (var level in simpler)
        {
            _starts.Add(_starts[^1] + level.Triangles.Length);
        }

        // Null allocates the whole buffer without filling it; each level is then written into its
        // own range.
        gl.BufferData(
            BufferTargetARB.ElementArrayBuffer,
            (nuint)(_starts[^1] * IndexSize),
            null,
            BufferUsageARB.StaticDraw
        );
        for (var level = 0; level <= simpler.Count; level++)
        {
            Write(gl, _starts[level], level == 0 ? mesh.Triangles : simpler[level - 1].Triangles);
        }
    }

    private void Write(GL gl, int start, ReadOnlySpan<int> triangles)
    {
        if (_indexType == DrawElementsType.UnsignedInt)
        {
            gl.BufferSubData(BufferTargetARB.ElementArrayBuffer, start * IndexSize, triangles);
            return;
        }

        if (s_shortIndices.Length < triangles.Length)
        {
            s_shortIndices = new ushort[(int)BitOperations.RoundUpToPowerOf2((uint)triangles.Length)];
        }

        Shorten(triangles, s_shortIndices);
        gl.BufferSubData<ushort>(
            BufferTargetARB.ElementArrayBuffer,
            start * IndexSize,
            s_shortIndices.AsSpan(0, triangles.Length)
        );
    }

    /// <summary>Converts indices to 16 bits. Optimised at its first call, like <see cref="GpuVertex.Pack"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Shorten(ReadOnlySpan<int> indices, Span<ushort> target)
    {
        for (var i = 0; i < indices.Length; i++)
        {
            // Nothing is lost for indices below the vertex count, because Write comes here only
            // with at most 65,535 vertices.
            target[i] = (ushort)indices[i];
        }
    }
}

/// <summary>One vertex as shaders read it: 32 bytes.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
internal struct GpuVertex
{
    /// <summary>
    /// The order and sizes of these fields give the offsets in Describe: 0, 12, 16, 24 and 28. The
    /// two must change together.
    /// </summary>
    private Vector3 _position;
    private uint _normal;
    private Vector2 _uv;
    private Color32 _color;
    private Surface _surface;

    /// <summary>
    /// Packs the vertices of a mesh. Optimised at its first call, because models are loaded before tiered compilation
    /// would do so.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Pack(Mesh mesh, Span<GpuVertex> target)
    {
        // An empty attribute gets a default for each vertex; one with content needs an entry for
        // every vertex, as it is read with the same index.
        var vertices = mesh.Vertices;
        var normals = mesh.Normals;
        var uv = mesh.Uv;
        var colors = mesh.Colors;
        var surfaces = mesh.Surfaces;
        for (var i = 0; i < vertices.Length; i++)
        {
            ref var vertex = ref target[i];
            vertex._position = vertices[i];
            vertex._normal = normals.IsEmpty ? Packed(-Vector3.UnitZ) : Packed(normals[i]);
            vertex._uv = uv.IsEmpty ? default : uv[i];
            vertex._color = colors.IsEmpty ? Color32.White : colors[i];
            vertex._surface = surfaces.IsEmpty ? Surface.Matte : surfaces[i];
        }
    }

    public static unsafe void Describe(GL gl)
    {
        var size = (uint)sizeof(GpuVertex);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Int2101010Rev, true, size, (void*)12);
        gl.VertexAttribPointer(2, 2, VertexAttribPointerType.Float, false, size, (void*)16);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)24);
        gl.VertexAttribPointer(4, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)28);
        for (var i = 0u; i <= 4; i++)
        {
            gl.EnableVertexAttribArray(i);
        }
    }

    /// <summary>Packs a normal into ten bits for each component.</summary>
    private static uint Packed(Vector3 normal) => Part(normal.X) | Part(normal.Y) << 10 | Part(normal.Z) << 20;

    /// <summary>
    /// Scales to -511 to 511 and keeps the low ten bits in two's complement: 1 becomes 511, and -1
    /// becomes -511, stored as 513. The cast goes through int because casting a negative float
    /// straight to uint has no specified result.
    /// </summary>
    private static uint Part(float value) => (uint)(int)MathF.Round(Math.Clamp(value, -1, 1) * 511) & 1023;
}

/// <summary>One instance of a mesh as shaders read it: the columns of its matrix, and its colour.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
internal struct GpuInstance
{
    public Vector4 X;
    public Vector4 Y;
    public Vector4 Z;
    public Color32 Tint;

    public GpuInstance(in Matrix4x4 m, Color32 tint)
    {
        // System.Numerics multiplies row vectors, so one column holds all that makes up one output
        // coordinate, with the translation in W. The fourth column is dropped, so the matrix must
        // be free of perspective.
        X = new Vector4(m.M11, m.M21, m.M31, m.M41);
        Y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        Z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        Tint = tint;
    }

    public readonly Vector3 Position => new(X.W, Y.W, Z.W);

    /// <summary>The largest scale along any axis.</summary>
    public readonly float Scale =>
        X * X + Y * Y + Z * Z is var squares ? MathF.Sqrt(MathF.Max(squares.X, MathF.Max(squares.Y, squares.Z))) : 0;

    /// <summary>Converts a box in the mesh's space to its bounding box in world space.</summary>
    public readonly Bounds Place(in Bounds local)
    {
        var (center, extents) = (new Vector4(local.Center, 1), new Vector4(local.Extents, 0));
        // Absolute values give the largest reach along each axis: a cube with extents of 1, turned
        // by 45 degrees about Z, gets 0.71 + 0.71, about 1.41, in x and y.
        return new Bounds(
            new Vector3(Vector4.Dot(X, center), Vector4.Dot(Y, center), Vector4.Dot(Z, center)),
            new Vector3(
                Vector4.Dot(Vector4.Abs(X), extents),
                Vector4.Dot(Vector4.Abs(Y), extents),
                Vector4.Dot(Vector4.Abs(Z), extents)
            )
        );
    }

    /// <summary>Scales the copy about its own position.</summary>
    public void Shrink(float scale)
    {
        // The translation sits in W, which is multiplied by 1 and so stays.
        var keepPlace = new Vector4(scale, scale, scale, 1);
        X *= keepPlace;
        Y *= keepPlace;
        Z *= keepPlace;
    }

    public static void Enable(GL gl)
    {
        for (var i = 5u; i <= 8; i++)
        {
            gl.EnableVertexAttribArray(i);
            // A divisor of 1 advances these attributes once for each instance, not for each
            // vertex.
            gl.VertexAttribDivisor(i, 1);
        }
    }

    /// <summary>Sets the offset in the bound buffer from which the bound mesh reads its instances.</summary>
    public static unsafe void PointTo(GL gl, int index)
    {
        var size = (uint)Unsafe.SizeOf<GpuInstance>();
        // The draw call takes no first instance, so this offset replaces it: at 52 bytes each,
        // index 3 starts at byte 156.
        var start = (byte*)(index * size);
        gl.VertexAttribPointer(5, 4, VertexAttribPointerType.Float, false, size, start);
        gl.VertexAttribPointer(6, 4, VertexAttribPointerType.Float, false, size, start + 16);
        gl.VertexAttribPointer(7, 4, VertexAttribPointerType.Float, false, size, start + 32);
        gl.VertexAttribPointer(8, 4, VertexAttribPointerType.UnsignedByte, true, size, start + 48);
    }
}
