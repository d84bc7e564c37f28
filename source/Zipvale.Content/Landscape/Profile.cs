using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>A point of a cross-section: where it lies and how it is painted.</summary>
public readonly record struct ProfilePoint(float X, float Y, Color Color);

/// <summary>
/// A cross-section that is drawn along a track, seen in the direction of the race. The points of each part run from left to
/// right over the top and back below.
/// </summary>
public static class Profile
{
    public static Mesh Of(Surface paint, params ProfilePoint[][] parts)
    {
        var shape = new MeshBuilder();
        foreach (var points in parts)
        {
            var first = shape.VertexCount;
            foreach (var point in points)
            {
                shape.Add(new Vector3(point.X, point.Y, 0), -Vector3.UnitZ, default, point.Color, paint);
            }

            for (var i = 2; i < points.Length; i++)
            {
                shape.AddTriangle(first, first + i - 1, first + i);
            }
        }

        return shape.ToMesh("Profile");
    }
}
