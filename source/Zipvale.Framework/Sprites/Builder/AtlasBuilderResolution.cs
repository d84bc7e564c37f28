using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A screen density, with the results of the last atlas build for it. Kept for other games.</summary>
[Serializable]
public class AtlasBuilderResolution : AssetResolution
{
    internal List<AtlasBuilderResolutionAtlas> _atlases = [];
    internal float _reuse;

    [NotStored]
    private readonly List<string> _textures = [];

    [NotStored]
    private readonly List<List<string>> _textureGroups = [];

    /// <summary>Whether an editing tool shows the details.</summary>
    [field: NotStored]
    public bool IsFoldout { get; set; }

    public List<string> Textures => _textures;

    public List<List<string>> TextureGroups => _textureGroups;

    public List<AtlasBuilderResolutionAtlas> Atlases => _atlases;

    public float Reuse
    {
        get => float.IsNaN(_reuse) ? 0 : _reuse;
        set => _reuse = value;
    }
}
