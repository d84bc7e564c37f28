using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A flat shape for touches, seen along z: only x and y matter.</summary>
public abstract class Collider2D : Component
{
    private static readonly List<Collider2D> s_active = [];

    /// <summary>Shifts the shape from its object, in the object's space.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The bounding box in the world.</summary>
    public Bounds Bounds => LocalBounds.Transformed(Transform.LocalToWorld);

    internal static List<Collider2D> Active => s_active;

    protected abstract Bounds LocalBounds { get; }

    /// <summary>Whether the shape covers a point of the world.</summary>
    public bool Covers(Vector2 point)
    {
        // The object may be tilted, so the point is compared with the shape as it appears from the front.
        ref readonly var m = ref Transform.LocalToWorld;
        var area = m.M11 * m.M22 - m.M12 * m.M21;
        var (x, y) = (point.X - m.M41, point.Y - m.M42);
        return area != 0
            && Contains(new Vector2((x * m.M22 - y * m.M21) / area, (y * m.M11 - x * m.M12) / area) - Offset);
    }

    protected abstract bool Contains(Vector2 point);

    protected override void OnActivated()
    {
        base.OnActivated();
        s_active.Add(this);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        s_active.Remove(this);
    }
}

public sealed class BoxCollider2D : Collider2D
{
    public Vector2 Size { get; set; } = Vector2.One;

    protected override Bounds LocalBounds => new(new Vector3(Offset, 0), new Vector3(Vector2.Abs(Size) / 2, 0));

    protected override bool Contains(Vector2 point) =>
        MathF.Abs(point.X) <= MathF.Abs(Size.X) / 2 && MathF.Abs(point.Y) <= MathF.Abs(Size.Y) / 2;
}

/// <summary>An outline of any form; its last point joins the first.</summary>
public sealed class PolygonCollider2D : Collider2D
{
    public Vector2[] Points { get; set; } = [new(0, 1), new(1, -1), new(-1, -1)];

    protected override Bounds LocalBounds
    {
        get
        {
            if (Points.Length == 0)
            {
                return new Bounds(new Vector3(Offset, 0), Vector3.Zero);
            }

            var (min, max) = (Points[0], Points[0]);
            foreach (var point in Points)
            {
                min = Vector2.Min(min, point);
                max = Vector2.Max(max, point);
            }

            return Bounds.FromMinMax(new Vector3(min + Offset, 0), new Vector3(max + Offset, 0));
        }
    }

    protected override bool Contains(Vector2 point)
    {
        var isInside = false;
        for (var (i, j) = (0, Points.Length - 1); i < Points.Length; j = i++)
        {
            var (a, b) = (Points[i], Points[j]);
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
            {
                isInside = !isInside;
            }
        }

        return isInside;
    }
}
