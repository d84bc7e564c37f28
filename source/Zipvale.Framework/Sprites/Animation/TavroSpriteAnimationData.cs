using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The animation clips of one animated object.</summary>
public class TavroSpriteAnimationData : Component
{
    internal List<TavroSpriteAnimationClip> _animationClips = [];

    public List<TavroSpriteAnimationClip> AnimationClips
    {
        get => _animationClips;
        set => _animationClips = value;
    }

    /// <summary>Returns the index of the clip with this name, or -1.</summary>
    public int GetClipIdByName(string name)
    {
        for (var i = 0; i < _animationClips.Count; i++)
        {
            if (_animationClips[i].ClipName == name)
            {
                return i;
            }
        }

        return -1;
    }
}
