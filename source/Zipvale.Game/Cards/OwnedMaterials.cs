using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Copies of materials, each of which its owner must destroy: one for a renderer, or a list of them with
/// <see cref="DestroyAll"/>.
/// </summary>
internal static class OwnedMaterials
{
    /// <summary>Gives the renderer a copy of its material, which the caller owns, and destroys an older copy.</summary>
    public static void OwnMaterial(this Renderer renderer, [AllowNull] ref Material copy)
    {
        var earlier = copy;
        renderer.SharedMaterial = copy = new Material(renderer.SharedMaterial!) { IsOwned = true };
        EngineObject.Destroy(earlier);
    }

    public static Material AddCopy(this List<Material> owned, Material source)
    {
        var copy = new Material(source) { Name = source.Name + "_Copy", IsOwned = true };
        owned.Add(copy);
        return copy;
    }

    /// <summary>Replaces the renderer's material with a copy.</summary>
    public static Material AddCopyFor(this List<Material> owned, Renderer renderer) =>
        renderer.SharedMaterial = owned.AddCopy(renderer.SharedMaterial!);

    public static void DestroyAll(this List<Material> owned)
    {
        owned.ForEach(EngineObject.Destroy);
        owned.Clear();
    }
}
