using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A path for a camera or its target: a smooth curve through points in the path's local space.</summary>
public sealed class DollyPath : Component
{
    private Spline? _curve;

    [Stored]
    private Vector3[] _points = [Vector3.Zero];

    [Stored]
    private bool _isLooped;

    /// <summary>The points that the path leads through, at least one.</summary>
    public Vector3[] Points
    {
        get => _points;
        set => (_points, _curve) = (value, null);
    }

    /// <summary>Closes the path from the last point to the first.</summary>
    public bool IsLooped
    {
        get => _isLooped;
        set => (_isLooped, _curve) = (value, null);
    }

    public float Length => Curve.Length;

    /// <summary>The position of the path's end, counted in points: the first point is at 0, the second at 1.</summary>
    public float MaxPosition => Curve.MaxPosition;

    private Spline Curve => _curve ??= new Spline(_points, _isLooped, resolution: 20);

    /// <summary>
    /// The point in world space at a position counted in points; 1.5 lies between the second and third.
    /// </summary>
    public Vector3 PointAt(float position) => Transform.PointToWorld(Curve.At(position));

    /// <summary>The point in world space at a distance along the path.</summary>
    public Vector3 PointAtDistance(float distance) => Transform.PointToWorld(Curve.AtDistance(distance));
}
