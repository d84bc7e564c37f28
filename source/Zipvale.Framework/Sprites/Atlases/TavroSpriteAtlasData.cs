using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A sprite atlas: the names of its sprites, and what to draw for each at several resolutions.</summary>
public class TavroSpriteAtlasData : Component
{
    private const int InvalidResolutionIndex = -1;

    /// <summary>From the largest scale to the smallest; each holds every sprite.</summary>
    internal List<AtlasDataResolution> _resolutions = [];

    /// <summary>The names of the sprites. A sprite's place in this list is its index.</summary>
    internal List<string> _sprites = [];

    internal string _atlasName = "";
    internal string _createdVersion = "";
    internal string _generatedVersion = "";
    internal List<LegacySpriteData> _spriteDataList = [];

    private int _currentResolutionIndex = InvalidResolutionIndex;

    public string AtlasName
    {
        get => _atlasName;
        set => _atlasName = value;
    }

    /// <summary>
    /// The bundle from which the sprites take their materials. It is set by code that loads the atlas from a bundle.
    /// </summary>
    [field: NotStored]
    public AssetBundle? SourceBundle { get; set; }

    public List<AtlasDataResolution> Resolutions
    {
        get => _resolutions;
        set => _resolutions = value;
    }

    public List<string> Sprites
    {
        get => _sprites;
        set => _sprites = value;
    }

    public List<LegacySpriteData> LegacySpriteDataList
    {
        get => _spriteDataList;
        set => _spriteDataList = value;
    }

    public int SpriteCount => _sprites.Count;

    public List<SpriteData> SpriteDataList => GetCurrentResolutionSpriteDatas();

    /// <summary>The version of the program that made the atlas; empty if the atlas has the older format.</summary>
    public string CreatedVersion => _createdVersion;

    public string GeneratedVersion => _generatedVersion;

    /// <summary>Begins to read the pictures for this screen on a worker thread, so that no sprite has to wait for them.</summary>
    /// <returns>The load requests. As long as the caller references them, the pictures stay in memory.</returns>
    public List<ResourceRequest<Material>> Prepare() =>
        [
            .. GetCurrentResolutionSpriteDatas()
                .Select(static sprite => sprite.Material)
                .Distinct()
                .Select(Resources.LoadAsync<Material>),
        ];

    public SpriteData GetSpriteDataByIndex(int index) => GetSpriteDataByIndex(_resolutions.Count - 1, index);

    public SpriteData GetSpriteDataByIndex(int resolution, int index) =>
        _resolutions.Count > 0 ? _resolutions[resolution].SpriteDataList[_sprites[index]] : new SpriteData();

    /// <summary>Uses the resolution that suited the screen at the first call.</summary>
    public virtual SpriteData GetCurrentResolutionSpriteDataByIndex(int index)
    {
        if (_currentResolutionIndex == InvalidResolutionIndex)
        {
            _currentResolutionIndex = GetCurrentResolutionIndex();
        }

        return _resolutions.Count > 0 ? GetSpriteDataByIndex(_currentResolutionIndex, index) : new SpriteData();
    }

    public virtual List<SpriteData> GetCurrentResolutionSpriteDatas() =>
        _resolutions.Count > 0 ? _resolutions[GetCurrentResolutionIndex()].SpriteDataList.Values : [];

    /// <summary>The largest resolution that the screen can show, else the smallest; -1 without any.</summary>
    public virtual int GetCurrentResolutionIndex()
    {
        var index = _resolutions.Count - 1;
        for (var i = index; i >= 0 && _resolutions[i].Scale <= TavroSprite.ScreenScale; i--)
        {
            index = i;
        }

        return index;
    }
}
