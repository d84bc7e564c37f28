using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Extensions for a list of material copies. Its owner must call <see cref="DestroyAll"/>.</summary>
internal static class OwnedMaterials
{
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
