using System.Numerics;

namespace Zipvale.Framework;

/// <summary>
/// One sprite at one resolution: its shape around the pivot, and its place in the material's texture.
/// </summary>
[Serializable]
public class SpriteData
{
    public string Name = "";
    public Vector3[] Vertices = [];

    /// <summary>One for each vertex.</summary>
    public Vector2[] Uvs = [];

    /// <summary>Three vertex indices for each triangle.</summary>
    public int[] Indices = [0, 3, 1, 2, 3, 0];

    /// <summary>
    /// The material's resource path. In an asset bundle, the material is found by the file name of this path.
    /// </summary>
    public string Material = "";

    /// <summary>The id of the sprite's material among the resolution's material references.</summary>
    public string MaterialAssetReferenceGuid = "";

    public string SourceTextureGuid = "";
    public TavroSpriteAnchor Anchor;
}
