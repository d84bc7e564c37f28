using System.Numerics;
using System.Runtime.InteropServices;

namespace Zipvale.Engine;

/// <summary>A ribbon behind a moving object. Disabling it clears the ribbon.</summary>
public sealed class Trail : Renderer
{
    private const int FirstCapacity = 128;

    private static readonly List<Trail> s_active = [];

    // Buffers for the longest ribbon so far.
    private static int[] s_triangles = Weave(FirstCapacity);
    private static Vector3[] s_vertices = new Vector3[FirstCapacity * 2];
    private static Vector2[] s_uv = new Vector2[FirstCapacity * 2];
    private static Color32[] s_colors = new Color32[FirstCapacity * 2];

    /// <summary>Oldest first; the last one moves along with the object.</summary>
    private Point[] _points = new Point[FirstCapacity];
    private int _count;
    private Mesh? _ribbon;

    private record struct Point(Vector3 Position, float Age);

    /// <summary>Seconds for which each part of the ribbon stays visible.</summary>
    public float Seconds { get; set; } = 0.5f;

    /// <summary>The width along the ribbon: 0 is at the object, 1 at the end.</summary>
    public Curve Width { get; set; } = new((0, 1), (1, 0));

    /// <summary>The colours along the ribbon, from the object to the end.</summary>
    public Gradient Colors { get; set; } = new(Color.White, Color.White.WithAlpha(0));

    /// <summary>The shortest movement that adds a point to the ribbon.</summary>
    public float MinStep { get; set; } = 0.1f;

    public override Bounds LocalBounds => default;

    public override Bounds Bounds
    {
        get
        {
            var (min, max) = (Transform.Position, Transform.Position);
            foreach (ref readonly var point in _points.AsSpan(0, _count))
            {
                (min, max) = (Vector3.Min(min, point.Position), Vector3.Max(max, point.Position));
            }

            return Bounds.FromMinMax(min - new Vector3(Width.Max), max + new Vector3(Width.Max));
        }
    }

    /// <summary>Clears the ribbon: for objects that were teleported.</summary>
    public void Clear() => _count = 0;

    internal static void RunFrame()
    {
        foreach (var trail in CollectionsMarshal.AsSpan(s_active))
        {
            trail.Step();
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        s_active.Add(this);
        Clear();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        s_active.Remove(this);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DestroyNow(_ribbon);
    }

    protected internal override void Draw(DrawList list)
    {
        if (_count < 2 || list.IsForShadows || SharedMaterial == null)
        {
            return;
        }

        if (s_vertices.Length < _count * 2)
        {
            s_triangles = Weave(_points.Length);
            s_vertices = new Vector3[_points.Length * 2];
            s_uv = new Vector2[_points.Length * 2];
            s_colors = new Color32[_points.Length * 2];
        }

        for (var i = 0; i < _count; i++)
        {
            var (position, age) = _points[i];
            if (i == 0 && age > Seconds)
            {
                // The end moves smoothly after the object instead of jumping from point to point.
                var next = _points[1];
                position = Vector3.Lerp(next.Position, position, (Seconds - next.Age) / (age - next.Age));
            }

            var share = Seconds > 0 ? Math.Min(age / Seconds, 1) : 1;
            var along = _points[Math.Min(i + 1, _count - 1)].Position - _points[Math.Max(i - 1, 0)].Position;
            var side = Vector3.Cross(along, position - list.Eye).NormalizedOrZero() * (Width.Evaluate(share) / 2);
            var left = i * 2;
            (s_vertices[left], s_vertices[left + 1]) = (position - side, position + side);
            (s_uv[left], s_uv[left + 1]) = (new Vector2(share, 0), new Vector2(share, 1));
            s_colors[left] = s_colors[left + 1] = Colors.Evaluate(share);
        }

        if (_ribbon == null)
        {
            _ribbon = new Mesh { Name = "Trail" };
        }

        // The mesh is rebuilt for every camera, because a ribbon turns its flat side to the viewer.
        _ribbon.Vertices = s_vertices.AsSpan(0, _count * 2);
        _ribbon.Uv = s_uv.AsSpan(0, _count * 2);
        _ribbon.Colors = s_colors.AsSpan(0, _count * 2);
        _ribbon.Triangles = s_triangles.AsSpan(0, (_count - 1) * 6);
        var depth = Vector3.Dot(_points[_count - 1].Position - list.Eye, list.Forward);
        list.Add(_ribbon, SharedMaterial, Matrix4x4.Identity, Tint, depth);
    }

    private void Step()
    {
        for (var i = 0; i < _count; i++)
        {
            _points[i].Age += Time.DeltaTime;
        }

        // The last point that is too old stays, because the ribbon ends between it and the next one.
        var old = 0;
        while (old + 1 < _count && _points[old + 1].Age >= Seconds)
        {
            old++;
        }

        Forget(old);
        var position = Transform.Position;
        if (_count >= 2 && Vector3.Distance(_points[_count - 2].Position, position) < MinStep)
        {
            _points[_count - 1] = new Point(position, 0);
            return;
        }

        if (_count == _points.Length)
        {
            Array.Resize(ref _points, _count * 2);
        }

        _points[_count++] = new Point(position, 0);
    }

    private void Forget(int oldest)
    {
        _count -= oldest;
        Array.Copy(_points, oldest, _points, 0, _count);
    }

    /// <summary>Two triangles from each pair of vertices to the next.</summary>
    private static int[] Weave(int pairs)
    {
        var triangles = new int[(pairs - 1) * 6];
        for (var i = 0; i < pairs - 1; i++)
        {
            ReadOnlySpan<int> pair = [i * 2, i * 2 + 1, i * 2 + 3, i * 2, i * 2 + 3, i * 2 + 2];
            pair.CopyTo(triangles.AsSpan(i * 6));
        }

        return triangles;
    }
}
