using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>All sprites of an atlas, prepared for one screen density.</summary>
[Serializable]
public class AtlasDataResolution
{
    internal float _scale = 1;
    internal DictionaryStringSpriteData _spriteDataList = new();
    internal List<AssetReference<Material>>? _materialAssetReferences = [];

    public AtlasDataResolution() { }

    public AtlasDataResolution(float scale) => _scale = scale;

    /// <summary>The lowest screen scale for which this resolution is intended.</summary>
    public float Scale
    {
        get => _scale;
        set => _scale = value;
    }

    public DictionaryStringSpriteData SpriteDataList => _spriteDataList;

    public List<AssetReference<Material>>? MaterialAssetReferences
    {
        get => _materialAssetReferences;
        set => _materialAssetReferences = value;
    }

    public AssetReference<Material>? GetMaterialAssetReference(string guid)
    {
        // No closure, because animated sprites call this with every picture.
        for (var i = 0; i < _materialAssetReferences?.Count; i++)
        {
            if (_materialAssetReferences[i].Id == guid)
            {
                return _materialAssetReferences[i];
            }
        }

        return null;
    }

    public void ClearData() => _spriteDataList.Clear();

    public override string ToString() => $"@{_scale.ToString(CultureInfo.CurrentCulture)}x";
}
