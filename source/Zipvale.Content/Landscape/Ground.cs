using Zipvale.Engine;

namespace Zipvale.Content.Landscape;

/// <summary>Puts meshes into a scene that were made where they stand.</summary>
internal static class Ground
{
    public static SceneObject Show(Mesh mesh, Transform parent, bool castsShadow = true)
    {
        mesh.KeepsOutline = true;
        var piece = new SceneObject(mesh.Name, parent);
        piece.AddComponent<MeshFilter>(filter => filter.SharedMesh = mesh);
        piece.AddComponent<MeshRenderer>(renderer =>
            (renderer.SharedMaterial, renderer.CastsShadow) = (Material.Lit, castsShadow)
        );
        return piece;
    }
}
