using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>Shows meshes whose vertices are already in place, so that the meshes need no position.</summary>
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
