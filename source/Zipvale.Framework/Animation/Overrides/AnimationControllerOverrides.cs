using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Replaces the whole controller of an animator by a loaded one.</summary>
public sealed class AnimationControllerOverrides
    : AnimatorOverrideStack<AnimationController, AnimationControllerReference>
{
    private protected override ICommand? CreateChange(AnimationController asset) =>
        _animator == null ? null : new SetAnimationControllerCommand(_animator, asset);
}

public sealed class AnimationControllerReference(string id) : AssetReference<AnimationController>(id);
