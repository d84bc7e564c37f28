using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A named line of points along which tweens move things. Kept for other games.</summary>
public class TweenPath : Component
{
    internal List<Vector3> _pathPoints = [];

    /// <summary>A copy of the points; changing it does not change the path.</summary>
    public Vector3[] PathPoints
    {
        get => [.. _pathPoints];
        set => _pathPoints = [.. value];
    }

    /// <summary>Whether the points are relative to the object and move with it.</summary>
    public bool IsLocal { get; set; }

    public string PathName { get; set; } = "";

    public Vector3[] GetWorldSpaceNodes() => IsLocal ? [.. _pathPoints.Select(Transform.PointToWorld)] : PathPoints;
}
