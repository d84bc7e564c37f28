/*
 * Looks up a picture in a sprite atlas and makes a material that shows only that part of the atlas
 * page. Materials are kept by picture name and shared, so changing one changes it for all its
 * users. A failed lookup logs an error, returns null and isn't remembered.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Trains;

/// <summary>Materials that show one picture of an atlas, for particles to wear.</summary>
internal static class ParticlePictures
{
    private static readonly Dictionary<string, Material> s_materials = [];

    public static Material? Find(string name, string atlas = "Particles")
    {
        if (s_materials.TryGetValue(name, out var known) && known != null)
        {
            return known;
        }

        var pictures = Resources.Load<TavroSpriteAtlasData>($"SpriteAtlases/{atlas}/{atlas}Data");
        if (
            pictures == null
            || !pictures.Resolutions[0].SpriteDataList.TavroSpriteDictionaryData.TryGetValue(name, out var picture)
            || Resources.Load<Material>(picture.Material) is not { } page
        )
        {
            Log.Error($"The atlas {atlas} has no picture {name}.");
            return null;
        }

        // The smallest and largest corners bound the picture: corners from (0.25, 0.5) to (0.5,
        // 0.75) give an offset of (0.25, 0.5) and a scale of (0.25, 0.25).
        var (from, to) = (picture.Uvs[0], picture.Uvs[0]);
        foreach (var corner in picture.Uvs)
        {
            (from, to) = (Vector2.Min(from, corner), Vector2.Max(to, corner));
        }

        return s_materials[name] = new Material(page)
        {
            Name = name,
            MainTextureScale = to - from,
            MainTextureOffset = from,
        };
    }
}
