using System.Numerics;
using Zipvale.Engine;
using Zipvale.Game;

namespace Zipvale.Content.Landscape;

/// <summary>A point of a cross-section: where it lies and how it is painted.</summary>
public readonly record struct ProfilePoint(float X, float Y, Color Color);

/// <summary>
/// A cross-section that is drawn along a track, seen in the direction of the race. The points of each part run from
/// left to right over the top and back below.
/// </summary>
public static class Profile
{
    /// <summary>
    /// Each part must be convex where the ends are closed; split a part that is not, such as the section of a gutter.
    /// </summary>
    public static Mesh Of(Surface paint, params ProfilePoint[][] parts)
    {
        var shape = new MeshBuilder();
        foreach (var points in parts)
        {
            var first = shape.VertexCount;
            foreach (var point in points)
            {
                shape.Add(new Vector3(point.X, point.Y, 0), default, default, point.Color, paint);
            }

            for (var i = 2; i < points.Length; i++)
            {
                shape.AddTriangle(first, first + i, first + i - 1);
            }
        }

        return WithoutNormals(shape);
    }

    /// <summary>Several cross-sections that are drawn as one.</summary>
    public static Mesh Of(params Mesh[] profiles)
    {
        var shape = new MeshBuilder();
        Array.ForEach(profiles, profile => shape.Add(profile, Matrix4x4.Identity));
        return WithoutNormals(shape);
    }

    /// <summary>
    /// Adds a renderer that draws a cross-section in its own size along (part of) a path. It draws nothing until its
    /// mesh is updated, and then keeps that mesh: call <see cref="ZVLMeshExtrusionRenderer.ClearMesh"/> after the path
    /// was bent.
    /// </summary>
    public static ZVLMeshExtrusionRenderer Along(
        Mesh profile,
        TrackPath path,
        string name,
        float from = 0,
        float to = 1,
        bool isClosed = true,
        bool castsShadow = true
    )
    {
        var piece = new SceneObject(name, path.Transform);
        piece.Transform.LocalScale = new Vector3(profile.Bounds.Size.X / TrackPathRenderer.WIDTH);
        piece.AddComponent<MeshRenderer>(renderer =>
            (renderer.SharedMaterial, renderer.CastsShadow) = (Material.Lit, castsShadow)
        );
        return piece.AddComponent<ZVLMeshExtrusionRenderer>(drawing =>
        {
            (drawing._silhouetteShape, drawing._path, drawing._isClosed) = (profile, path, isClosed);
            (drawing._startRatio, drawing._endRatio) = (from, to);
            drawing._trackDefinition = ZVLMeshExtrusionRenderer.DeviceDefinition;
        });
    }

    /// <summary>Removes the normals, so that each face of the drawn mesh is lit separately.</summary>
    private static Mesh WithoutNormals(MeshBuilder shape)
    {
        var profile = shape.ToMesh("Profile");
        profile.Normals = [];
        return profile;
    }
}
