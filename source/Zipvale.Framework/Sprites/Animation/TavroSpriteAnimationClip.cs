/*
 * Holds one clip's frames, speed and wrap mode as plain data. The playback behaviours read the
 * frames and the speed from it at each update, so a change made here affects a clip that is
 * already playing.
 */
namespace Zipvale.Framework;

/// <summary>A sprite animation clip: frames that are shown one after the other.</summary>
[Serializable]
public class TavroSpriteAnimationClip
{
    internal List<TavroSpriteAnimationFrame> _clipFrames = [];
    internal string _clipName = "";
    /// <summary>
    /// Clip time advances by the elapsed seconds times this: at 24, an update of 0.5 seconds moves
    /// 12 frames on.
    /// </summary>
    internal float _fps = 24;
    internal int _loopIndexStart;
    internal int _numberOfFrameToIncrementBy = 1;
    /// <summary>
    /// A new clip loops, because Loop is the enum's zero value.
    /// </summary>
    internal TavroSpriteAnimationWrapMode _wrapMode;

    public List<TavroSpriteAnimationFrame> ClipFrames
    {
        get => _clipFrames;
        set => _clipFrames = value;
    }

    public string ClipName
    {
        get => _clipName;
        set => _clipName = value;
    }

    /// <summary>Frames a second.</summary>
    public float FPS
    {
        get => _fps;
        set => _fps = value;
    }

    public int LoopIndexStart
    {
        get => _loopIndexStart;
        set => _loopIndexStart = value;
    }

    public int NumberOfFrameToIncrementBy
    {
        get => _numberOfFrameToIncrementBy;
        set => _numberOfFrameToIncrementBy = value;
    }

    public TavroSpriteAnimationWrapMode CurrentWrapMode
    {
        get => _wrapMode;
        set => _wrapMode = value;
    }

    /// <summary>In seconds.</summary>
    public float ClipLength => _clipFrames.Count / _fps;
}
