using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A collider with a touch handler beneath a finger. Hits sort by priority, then by distance.</summary>
public record struct TouchHit : IComparable<TouchHit>
{
    public TouchHit(int fingerId, TouchPriority priority, in RayHit hit)
    {
        ColliderTransform = hit.Collider.Transform;
        Distance = hit.Distance;
        FingerId = fingerId;
        TouchPriority = priority;
    }

    /// <summary>The distance of a 2D collider is measured along z.</summary>
    public TouchHit(int fingerId, TouchPriority priority, Collider2D collider, Camera camera)
    {
        ColliderTransform = collider.Transform;
        Distance = collider.Transform.Position.Z - camera.Transform.Position.Z;
        FingerId = fingerId;
        TouchPriority = priority;
    }

    public Transform ColliderTransform { get; }

    public float Distance { get; }

    public int FingerId { get; set; }

    /// <summary>The handler's priority when the hit was made.</summary>
    public TouchPriority TouchPriority { get; set; }

    public readonly int CompareTo(TouchHit other) =>
        TouchPriority == other.TouchPriority
            ? Distance.CompareTo(other.Distance)
            : TouchPriority.CompareTo(other.TouchPriority);

    public override readonly string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"[sTouchHit: CT={ColliderTransform}, D={Distance}, FId={FingerId}]"
        );
}
