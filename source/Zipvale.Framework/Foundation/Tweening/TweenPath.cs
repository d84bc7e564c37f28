using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A named line of points along which tweens move things. Kept for other games.</summary>
public class TweenPath : Component
{
    internal List<Vector3> _pathPoints = [];

    /// <summary>A copy: changing it changes nothing here.</summary>
    public Vector3[] PathPoints
    {
        get => [.. _pathPoints];
        set => _pathPoints = [.. value];
    }

    /// <summary>The points move with the object.</summary>
    public bool IsLocal { get; set; }

    public string PathName { get; set; } = "";

    public Vector3[] GetWorldSpaceNodes() => IsLocal ? [.. _pathPoints.Select(Transform.PointToWorld)] : PathPoints;
}
