using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A set of clips that replace an animator's own.</summary>
public sealed class AnimatorClipOverridesAsset : DataAsset
{
    internal AnimationOverrideController? _controller;
    internal bool _isAdditive;

    public AnimationOverrideController? Controller => _controller.OrNull();

    /// <summary>
    /// Whether all other clips keep their current replacements; if not, the original clips are restored.
    /// </summary>
    public bool IsAdditive => _isAdditive;
}

public sealed class AnimatorClipOverridesAssetReference(string id) : AssetReference<AnimatorClipOverridesAsset>(id);
