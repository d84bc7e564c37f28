using System.Numerics;

namespace Zipvale.Engine;

/// <summary>A path for a camera or its target: a smooth curve through points in the space of its object.</summary>
public sealed class DollyPath : Component
{
    private Spline? _curve;

    [Stored]
    private Vector3[] _points = [Vector3.Zero];

    [Stored]
    private bool _isLooped;

    /// <summary>At least one.</summary>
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

    /// <summary>The end, counted in points: the first one is at 0, the second at 1.</summary>
    public float MaxPosition => Curve.MaxPosition;

    private Spline Curve => _curve ??= new Spline(_points, _isLooped, resolution: 20);

    /// <summary>The world position at a position counted in points.</summary>
    public Vector3 PointAt(float position) => Transform.PointToWorld(Curve.At(position));

    /// <summary>The world position at a distance along the path.</summary>
    public Vector3 PointAtDistance(float distance) => Transform.PointToWorld(Curve.AtDistance(distance));
}
