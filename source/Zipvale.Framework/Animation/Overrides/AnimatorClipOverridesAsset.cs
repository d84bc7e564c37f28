using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A set of replaced clips.</summary>
public sealed class AnimatorClipOverridesAsset : DataAsset
{
    internal AnimationOverrideController? _controller;
    internal bool _isAdditive;

    public AnimationOverrideController? Controller => _controller.OrNull();

    /// <summary>Clips that it does not replace stay as they are; otherwise they go back to the authored ones.</summary>
    public bool IsAdditive => _isAdditive;
}

public sealed class AnimatorClipOverridesAssetReference(string id) : AssetReference<AnimatorClipOverridesAsset>(id);
