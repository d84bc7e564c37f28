using System.Numerics;

namespace Zipvale.Framework;

/// <summary>The two axes onto which points are projected.</summary>
public enum PlaneType
{
    Xy,
    Yz,
    Xz,
}

/// <summary>Projects points onto the planes between the axes.</summary>
public static class Plane
{
    public static Vector2 ToVector2(Vector3 vertice, PlaneType planeType) =>
        planeType switch
        {
            PlaneType.Xy => new(vertice.X, vertice.Y),
            PlaneType.Yz => new(vertice.Y, vertice.Z),
            PlaneType.Xz => new(vertice.X, vertice.Z),
            _ => Vector2.Zero,
        };
}
