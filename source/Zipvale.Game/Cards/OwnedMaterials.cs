using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Lists of material copies. The owner of the list destroys the copies with it.</summary>
internal static class OwnedMaterials
{
    public static Material AddCopy(this List<Material> owned, Material source)
    {
        var copy = new Material(source) { Name = source.Name + "_Copy" };
        owned.Add(copy);
        return copy;
    }

    /// <summary>Gives the renderer a copy of the material that it has.</summary>
    public static Material AddCopyFor(this List<Material> owned, Renderer renderer) =>
        renderer.SharedMaterial = owned.AddCopy(renderer.SharedMaterial!);

    public static void DestroyAll(this List<Material> owned)
    {
        owned.ForEach(EngineObject.Destroy);
        owned.Clear();
    }
}
