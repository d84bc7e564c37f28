/*
 * Swaps the whole controller of an animator: GetValue reads the present one and SetValue
 * substitutes another, or null. AnimatorOverrideStack reverts such changes from the top down,
 * because each replaces what the one below had set.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Gives an animator another controller, with which its copies do not begin.</summary>
public sealed class SetAnimationControllerCommand(Animator receiver, AnimationController? value)
    : SetValueCommand<Animator, AnimationController>(receiver, value)
{
    protected override AnimationController? GetValue(Animator receiver)
    {
        ArgumentNullException.ThrowIfNull(receiver.OrNull(), nameof(receiver));
        return receiver.Controller;
    }

    protected override void SetValue(Animator receiver, AnimationController? value)
    {
        ArgumentNullException.ThrowIfNull(receiver.OrNull(), nameof(receiver));
        receiver.Substitute(value);
    }
}
