using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A collider beneath a finger whose object has a handler. Sorted, the first to be offered the touch leads.</summary>
public record struct TouchHit : IComparable<TouchHit>
{
    public TouchHit(int fingerId, TouchPriority priority, in RayHit hit)
    {
        ColliderTransform = hit.Collider.Transform;
        Distance = hit.Distance;
        FingerId = fingerId;
        TouchPriority = priority;
    }

    /// <summary>A flat collider is as far away as it lies behind the camera along z.</summary>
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

    /// <summary>That of the handler when the hit was made.</summary>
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
