using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A sprite as older atlases stored it, with its material itself in place of a path. Kept for other games.
/// </summary>
[Serializable]
public class LegacySpriteData
{
    public string Name = "";
    public Vector3[] Vertices = [];
    public Vector2[] Uvs = [];
    public int[] Indices = [0, 3, 1, 2, 3, 0];
    public Material? Material;
    public string SourceTextureGuid = "";
}
