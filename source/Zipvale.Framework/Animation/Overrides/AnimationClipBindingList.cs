using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Authored clips, each with the clip that plays in its place, or with null if it is not replaced.</summary>
public sealed class AnimationClipBindingList : List<KeyValuePair<AnimationClip, AnimationClip?>>
{
    public AnimationClipBindingList() { }

    public AnimationClipBindingList(int capacity)
        : base(capacity) { }

    /// <summary>Every clip of a controller, with what replaces it now.</summary>
    public static AnimationClipBindingList Of(AnimationOverrideController controller) =>
        [.. controller.Clips.Select(clip => KeyValuePair.Create(clip, controller[clip.Name]))];

    public AnimationClip? GetValue(AnimationClip key)
    {
        ArgumentNullException.ThrowIfNull(key);
        return Find(pair => pair.Key == key).Value;
    }
}
