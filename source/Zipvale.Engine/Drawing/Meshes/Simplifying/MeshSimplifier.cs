using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>
/// Simplifies a mesh by edge collapses, wherever shape and colour change least. Only
/// triangles change: all levels use the mesh's own vertices. One mesh at a time, in reused memory.
/// </summary>
/// <remarks>
/// Vertices in the same place are one point, which has the index of the first. A corner is an entry in the list of
/// triangles; the corners of a point form a chain.
/// </remarks>
internal sealed class MeshSimplifier
{
    private const int None = -1;

    /// <summary>The least and the greatest error, as shares of the mesh's diagonal.</summary>
    private const float Finest = 1f / 16384;
    private const float Coarsest = 1f / 12;

    /// <summary>A level is worth its memory when it has at most this share of the triangles of the one before.</summary>
    private const float Saving = 0.68f;

    /// <summary>The weights of colour and normal in the difference between two vertices.</summary>
    private const float ColorWeight = 1.1f;
    private const float NormalWeight = 0.14f;

    private readonly Dictionary<Vector3, int> _pointAt = [];
    private readonly List<int> _neighbours = [];
    private Vertex[] _vertices = [];
    private Point[] _points = [];
    private Corner[] _corners = [];
    private int _vertexCount;
    private int _cornerCount;
    private int _triangleCount;

    /// <summary>Returns the simpler levels, from fine to coarse, without the mesh itself.</summary>
    public List<SimplerMesh> Simplify(Mesh mesh)
    {
        Read(mesh);
        var size = mesh.Bounds.Size.Length();
        var levels = new List<SimplerMesh>();
        var kept = mesh.Triangles.Length / 3;
        for (var error = size * Finest; error < size * Coarsest && _triangleCount > 4; error *= 1.3f)
        {
            while (CollapseUpTo(error) > _triangleCount / 100) { }

            if (_triangleCount > 0 && _triangleCount <= kept * Saving && levels.Count < MeshLevels.MaxCount)
            {
                kept = _triangleCount;
                levels.Add(new SimplerMesh(error, Triangles()));
            }
        }

        return levels;
    }

    private static int Next(int corner) => corner % 3 == 2 ? corner - 2 : corner + 1;

    private static int Previous(int corner) => corner % 3 == 0 ? corner + 2 : corner - 1;

    private static void Reserve<T>(ref T[] array, int count) => array = array.Length < count ? new T[count] : array;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Read(Mesh mesh)
    {
        var positions = mesh.Vertices;
        var normals = mesh.Normals;
        var colors = mesh.Colors;
        var triangles = mesh.Triangles;
        (_vertexCount, _cornerCount, _triangleCount) = (positions.Length, triangles.Length / 3 * 3, 0);
        Reserve(ref _vertices, _vertexCount);
        Reserve(ref _points, _vertexCount);
        Reserve(ref _corners, _cornerCount);
        _pointAt.Clear();
        for (var i = 0; i < _vertexCount; i++)
        {
            ref var point = ref CollectionsMarshal.GetValueRefOrAddDefault(_pointAt, positions[i], out var isKnown);
            point = isKnown ? point : i;
            var color = colors.IsEmpty ? Vector3.One : new Vector3(colors[i].R, colors[i].G, colors[i].B) / 255;
            _vertices[i] = new Vertex(point, normals.IsEmpty ? default : normals[i], color);
            _points[i] = new Point { Position = positions[i], FirstCorner = None };
        }

        for (var first = 0; first < _cornerCount; first += 3)
        {
            AddTriangle(first, triangles.Slice(first, 3));
        }

        for (var corner = 0; corner < _cornerCount; corner++)
        {
            if (_corners[corner].Vertex != None)
            {
                HoldEdge(corner, mesh.KeepsOutline);
            }
        }
    }

    private void AddTriangle(int first, ReadOnlySpan<int> vertices)
    {
        var a = _points[vertices[0]].Position;
        var facing = Vector3.Cross(_points[vertices[1]].Position - a, _points[vertices[2]].Position - a);
        var area = facing.Length();
        if (!(area > 0))
        {
            Remove(first);
            return;
        }

        _triangleCount++;
        for (var i = 0; i < 3; i++)
        {
            var point = _vertices[vertices[i]].Point;
            _corners[first + i] = new Corner
            {
                Vertex = vertices[i],
                Point = point,
                Next = _points[point].FirstCorner,
            };
            _points[point].FirstCorner = first + i;
            _points[point].Surface.AddPlane(a, facing / area, area);
        }
    }

    /// <summary>
    /// If the surface or a colour ends at an edge, makes moving the edge sideways count as an error. The back of a
    /// two-sided triangle is no neighbour: it ends at the same edges.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void HoldEdge(int corner, bool keepsOutline)
    {
        var (from, to) = (_corners[corner], _corners[Next(corner)]);
        var opposite = _corners[Previous(corner)].Point;
        var twin = _points[from.Point].FirstCorner;
        while (twin != None && (_corners[Previous(twin)].Point != to.Point || _corners[Next(twin)].Point == opposite))
        {
            twin = _corners[twin].Next;
        }

        if (
            twin != None
            && Vector3.Distance(_vertices[from.Vertex].Color, _vertices[_corners[twin].Vertex].Color) < 0.1f
        )
        {
            return;
        }

        var start = _points[from.Point].Position;
        var edge = _points[to.Point].Position - start;
        var facing = Vector3.Normalize(Vector3.Cross(edge, _points[opposite].Position - start));
        var across = Vector3.Normalize(Vector3.Cross(edge, facing));
        foreach (var point in (ReadOnlySpan<int>)[from.Point, to.Point])
        {
            _points[point].Edges.AddPlane(start, across, edge.Length());
            _points[point].IsFixed |= keepsOutline && twin == None;
        }
    }

    /// <summary>One pass over all points; returns how many were removed.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private int CollapseUpTo(float error)
    {
        var count = 0;
        for (var i = 0; i < _vertexCount; i++)
        {
            ref var point = ref _points[i];
            if (point.FirstCorner == None || point.IsFixed || point.LeastError > error)
            {
                continue;
            }

            if (point.HasGrown)
            {
                // A point that has absorbed another is skipped once, or one pass could merge a whole neighbourhood.
                point.HasGrown = false;
                continue;
            }

            (var target, point.LeastError) = FindTarget(i);
            if (point.LeastError <= error)
            {
                Collapse(i, target);
                count++;
            }
        }

        return count;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private (int Target, float Error) FindTarget(int from)
    {
        GatherNeighbours(from);
        ref var point = ref _points[from];
        var (best, least) = (None, float.PositiveInfinity);
        foreach (var to in _neighbours)
        {
            var place = _points[to].Position;
            var error = MathF.Max(point.Surface.DistanceTo(place), point.Edges.DistanceTo(place));
            if (error < least)
            {
                error = MathF.Max(error, ChangeOfLook(from, to));
                if (error < least && !TurnsOver(from, to))
                {
                    (best, least) = (to, error);
                }
            }
        }

        return (best, least);
    }

    /// <summary>
    /// Collects the neighbours of a point, and removes the corners of removed triangles from the point's chain.
    /// </summary>
    private void GatherNeighbours(int point)
    {
        _neighbours.Clear();
        for (ref var link = ref _points[point].FirstCorner; link != None; )
        {
            var corner = link;
            if (_corners[corner].Vertex == None)
            {
                link = _corners[corner].Next;
                continue;
            }

            Note(_corners[Next(corner)].Point);
            Note(_corners[Previous(corner)].Point);
            link = ref _corners[corner].Next;
        }

        void Note(int neighbour)
        {
            if (!_neighbours.Contains(neighbour))
            {
                _neighbours.Add(neighbour);
            }
        }
    }

    /// <summary>The worst change of colour and shading among the triangles that stay, as a distance.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private float ChangeOfLook(int from, int to)
    {
        var place = _points[from].Position;
        var move = _points[to].Position - place;
        var way = move.Length();
        var (worst, last, difference) = (0f, None, 0f);
        for (var corner = _points[from].FirstCorner; corner != None; corner = _corners[corner].Next)
        {
            if (Touches(corner, to))
            {
                continue;
            }

            if (_corners[corner].Vertex != last)
            {
                last = _corners[corner].Vertex;
                difference = MostAlike(last, to).Difference;
            }

            // Even a short move spreads the new look over the whole triangle.
            var (b, c) = OthersOf(corner);
            worst = MathF.Max(
                worst,
                difference * MathF.Max(way, Vector3.Cross(Vector3.Normalize(c - b), place - b).Length())
            );

            worst = MathF.Max(worst, Blur(corner, move));
        }

        // If no triangle stays, a part of the mesh vanishes altogether.
        return last == None ? way / 2 : worst;
    }

    /// <summary>
    /// Returns the error from moving a corner across a sharp line, such as a narrow triangle between two colours: that
    /// blurs the line.
    /// </summary>
    private float Blur(int corner, Vector3 move)
    {
        var (vertex, place) = (_corners[corner].Vertex, _points[_corners[corner].Point].Position);
        var (b, c) = OthersOf(corner);
        var (toB, toC) = (
            Difference(vertex, _corners[Next(corner)].Vertex),
            Difference(vertex, _corners[Previous(corner)].Vertex)
        );
        var across = Vector3.Cross(Vector3.Cross(b - place, c - place), toC * (b - place) - toB * (c - place));
        var length = across.Length();
        return length > 0 ? MathF.Max(toB, toC) * MathF.Abs(Vector3.Dot(across, move)) / length : 0;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private (int Vertex, float Difference) MostAlike(int vertex, int point)
    {
        var (best, least) = (None, float.PositiveInfinity);
        for (var corner = _points[point].FirstCorner; corner != None; corner = _corners[corner].Next)
        {
            var other = _corners[corner].Vertex;
            if (other == None || other == best)
            {
                continue;
            }

            var difference = Difference(vertex, other);
            if (best == None || difference < least)
            {
                (best, least) = (other, difference);
            }
        }

        return (best, least);
    }

    /// <summary>Returns how much two vertices differ in colour and normal, from 0 to 1.</summary>
    private float Difference(int one, int other) =>
        MathF.Min(
            Vector3.Distance(_vertices[one].Color, _vertices[other].Color) * ColorWeight
                + Vector3.Distance(_vertices[one].Normal, _vertices[other].Normal) * NormalWeight,
            1
        );

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private bool TurnsOver(int from, int to)
    {
        var (before, after) = (_points[from].Position, _points[to].Position);
        for (var corner = _points[from].FirstCorner; corner != None; corner = _corners[corner].Next)
        {
            var (b, c) = OthersOf(corner);
            var (was, becomes) = (Vector3.Cross(b - before, c - before), Vector3.Cross(b - after, c - after));
            if (!Touches(corner, to) && Vector3.Dot(was, becomes) <= 0.25f * was.Length() * becomes.Length())
            {
                return true;
            }
        }

        return false;
    }

    private (Vector3, Vector3) OthersOf(int corner) =>
        (_points[_corners[Next(corner)].Point].Position, _points[_corners[Previous(corner)].Point].Position);

    private bool Touches(int corner, int point) =>
        _corners[Next(corner)].Point == point || _corners[Previous(corner)].Point == point;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Collapse(int from, int to)
    {
        ref var source = ref _points[from];
        ref var target = ref _points[to];
        var last = None;

        // This comes before any triangle is removed, because the target's most similar vertex may belong only to
        // triangles that are removed.
        for (var corner = source.FirstCorner; corner != None; corner = _corners[corner].Next)
        {
            _corners[corner].Vertex = MostAlike(_corners[corner].Vertex, to).Vertex;
        }

        for (var corner = source.FirstCorner; corner != None; corner = _corners[corner].Next)
        {
            last = corner;
            _corners[corner].Point = to;
            if (Touches(corner, to))
            {
                Remove(corner - corner % 3);
                _triangleCount--;
            }
        }

        (_corners[last].Next, target.FirstCorner, source.FirstCorner) = (target.FirstCorner, source.FirstCorner, None);
        target.Surface.Add(source.Surface);
        target.Edges.Add(source.Edges);
        target.HasGrown = true;
        foreach (var neighbour in _neighbours)
        {
            _points[neighbour].LeastError = 0;
        }
    }

    private void Remove(int first) =>
        _corners[first].Vertex = _corners[first + 1].Vertex = _corners[first + 2].Vertex = None;

    private int[] Triangles()
    {
        var triangles = new int[_triangleCount * 3];
        var count = 0;
        foreach (var corner in _corners.AsSpan(0, _cornerCount))
        {
            if (corner.Vertex != None)
            {
                triangles[count++] = corner.Vertex;
            }
        }

        return triangles;
    }

    private readonly record struct Vertex(int Point, Vector3 Normal, Vector3 Color);

    private struct Corner
    {
        /// <summary>None when the triangle is gone.</summary>
        public int Vertex;
        public int Point;
        public int Next;
    }

    private struct Point
    {
        public Vector3 Position;
        public int FirstCorner;
        public Quadric Surface;
        public Quadric Edges;

        /// <summary>The cached cost of its best collapse; 0 after a change around it.</summary>
        public float LeastError;
        public bool IsFixed;
        public bool HasGrown;
    }
}

/// <summary>Fewer triangles over the vertices of a mesh, and their approximate error in the mesh's units.</summary>
internal readonly record struct SimplerMesh(float Error, int[] Triangles);
