/*
 * Keeps the path, name and anchor settings of one picture, and derives the name anew whenever the
 * path is set, so a name of one's own must be assigned after the path.
 */
namespace Zipvale.Framework;

/// <summary>A source picture of an atlas, and its anchor.</summary>
[Serializable]
public class TavroSpriteAtlasBuilderTextureInfo
{
    internal string _texturePath = "";
    internal string _name = "";
    internal TavroSpriteAnchor _anchor = TavroSpriteAnchor.MiddleCenter;
    internal float _customAnchorX;
    internal float _customAnchorY;
    internal bool _overlapVertices;
    internal bool _isEmpty;

    public TavroSpriteAtlasBuilderTextureInfo(string texturePath) => TexturePath = texturePath;

    /// <summary>Setting it also sets <see cref="Name"/>.</summary>
    public string TexturePath
    {
        get => _texturePath;
        set
        {
            // Icons/coin.png gives the name coin: `GetFileName` drops the folder, and the
            // extension, which includes its dot, is taken out below.
            _texturePath = value;
            _name = Path.GetFileName(value);
            // A file name without an extension stays as it is; `Replace` would throw on an empty
            // search text.
            if (Path.GetExtension(value) is { Length: > 0 } extension)
            {
                _name = _name.Replace(extension, "");
            }
        }
    }

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public TavroSpriteAnchor Anchor
    {
        get => _anchor;
        set => _anchor = value;
    }

    public float CustomAnchorX
    {
        get => _customAnchorX;
        set => _customAnchorX = value;
    }

    public float CustomAnchorY
    {
        get => _customAnchorY;
        set => _customAnchorY = value;
    }

    public bool OverlapVertices
    {
        get => _overlapVertices;
        set => _overlapVertices = value;
    }

    public bool IsEmpty
    {
        get => _isEmpty;
        set => _isEmpty = value;
    }
}
