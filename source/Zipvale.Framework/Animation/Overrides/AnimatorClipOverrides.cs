using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Replaces clips of an animator by those of loaded assets. A state takes its new clip when it is next entered.
/// </summary>
public sealed class AnimatorClipOverrides
    : AnimatorOverrideStack<AnimatorClipOverridesAsset, AnimatorClipOverridesAssetReference>
{
    private AnimationOverrideController? _controller;

    /// <summary>The replacement of each clip after applying an asset to a controller.</summary>
    public static AnimationClipBindingList CreateBindings(
        AnimationOverrideController controller,
        AnimatorClipOverridesAsset asset
    )
    {
        ArgumentNullException.ThrowIfNull(controller);
        ArgumentNullException.ThrowIfNull(asset);
        var bindings = asset.Controller == null ? [] : AnimationClipBindingList.Of(asset.Controller);
        for (var i = 0; asset.IsAdditive && i < bindings.Count; i++)
        {
            if (bindings[i].Value == null)
            {
                bindings[i] = new(bindings[i].Key, controller[bindings[i].Key.Name]);
            }
        }

        return bindings;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (_animator != null && _animator.Controller != null)
        {
            _controller = new AnimationOverrideController(_animator.Controller);
            _animator.Substitute(_controller);
        }
    }

    private protected override ICommand? CreateChange(AnimatorClipOverridesAsset asset) =>
        _controller == null
            ? null
            : new SetAnimationClipBindingsCommand(_controller, CreateBindings(_controller, asset));
}
