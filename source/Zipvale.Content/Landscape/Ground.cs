using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>Puts meshes into a scene that were made where they stand.</summary>
internal static class Ground
{
    public static SceneObject Show(Mesh mesh, Transform parent, bool castsShadow = true)
    {
        var renderer = Show(mesh, parent, Material.Lit);
        renderer.CastsShadow = castsShadow;
        return renderer.SceneObject;
    }

    public static MeshRenderer Show(Mesh mesh, Transform parent, Material material)
    {
        mesh.KeepsOutline = true;
        var piece = new SceneObject(mesh.Name, parent);
        piece.AddComponent<MeshFilter>(filter => filter.SharedMesh = mesh);
        return piece.AddComponent<MeshRenderer>(renderer => renderer.SharedMaterial = material);
    }
}
