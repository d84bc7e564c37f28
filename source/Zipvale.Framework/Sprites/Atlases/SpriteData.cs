using System.Numerics;

namespace Zipvale.Framework;

/// <summary>One sprite at one resolution: its shape around the pivot, and where its material shows it.</summary>
[Serializable]
public class SpriteData
{
    public string Name = "";
    public Vector3[] Vertices = [];

    /// <summary>One for each vertex.</summary>
    public Vector2[] Uvs = [];

    /// <summary>Three vertex indices for each triangle.</summary>
    public int[] Indices = [0, 3, 1, 2, 3, 0];

    /// <summary>The material's resource path; a bundle has it by its file name.</summary>
    public string Material = "";

    /// <summary>Which of the resolution's material references is the sprite's.</summary>
    public string MaterialAssetReferenceGuid = "";

    public string SourceTextureGuid = "";
    public TavroSpriteAnchor Anchor;
}
