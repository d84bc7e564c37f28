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

    /// <summary>-1 when there is none of that name.</summary>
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
