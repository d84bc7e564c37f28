/*
 * Refers to a picture by atlas and sprite name, and carries the event values for listeners. The
 * index is worked out from the name at each read, so a frame keeps its sprite when the atlas order
 * changes.
 */
namespace Zipvale.Framework;

/// <summary>One frame of a sprite animation, and the event raised when it is reached.</summary>
[Serializable]
public class TavroSpriteAnimationFrame
{
    internal TavroSpriteAtlasData? _spriteAtlas;
    internal string _spriteName = "";
    internal bool _triggerEvent;
    internal string _eventInfo = "";
    internal int _eventInt;
    internal float _eventFloat;

    public TavroSpriteAnimationFrame() { }

    public TavroSpriteAnimationFrame(TavroSpriteAtlasData spriteAtlas, int spriteId)
    {
        // The atlas must be set first, because the SpriteId setter looks up the name in it.
        _spriteAtlas = spriteAtlas;
        SpriteId = spriteId;
    }

    public TavroSpriteAnimationFrame(TavroSpriteAnimationFrame frame) => CopyFrom(frame);

    public TavroSpriteAtlasData? SpriteAtlas
    {
        get => _spriteAtlas;
        set => _spriteAtlas = value;
    }

    /// <summary>The sprite's place in the atlas; 0 for a name that the atlas lacks.</summary>
    public int SpriteId
    {
        // IndexOf gives -1 for an unknown name, which is raised to 0. The search is linear and
        // runs at each read.
        get => _spriteAtlas == null ? 0 : Math.Max(0, _spriteAtlas.Sprites.IndexOf(_spriteName));
        set
        {
            // Without an atlas, or with an index outside it, the old name stays and nothing is
            // thrown.
            if (_spriteAtlas != null && value >= 0 && value < _spriteAtlas.SpriteCount)
            {
                _spriteName = _spriteAtlas.Sprites[value];
            }
        }
    }

    public bool TriggerEvent
    {
        get => _triggerEvent;
        set => _triggerEvent = value;
    }

    public string EventInfo
    {
        get => _eventInfo;
        set => _eventInfo = value;
    }

    public int EventInt
    {
        get => _eventInt;
        set => _eventInt = value;
    }

    public float EventFloat
    {
        get => _eventFloat;
        set => _eventFloat = value;
    }

    public void CopyFrom(TavroSpriteAnimationFrame frame)
    {
        // Both frames then share one atlas object. The name is copied directly, so even one that
        // the atlas lacks survives.
        _spriteAtlas = frame._spriteAtlas;
        _spriteName = frame._spriteName;
        _triggerEvent = frame._triggerEvent;
        _eventInfo = frame._eventInfo;
        _eventInt = frame._eventInt;
        _eventFloat = frame._eventFloat;
    }
}
