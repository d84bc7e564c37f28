/*
 * Reads and writes the clip replacements of an override controller as one list. GetValue lists
 * every clip with its present replacement, null included, so writing that list back also clears
 * replacements that were absent when it was read.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Replaces the clips of an override controller.</summary>
public sealed class SetAnimationClipBindingsCommand(
    AnimationOverrideController receiver,
    AnimationClipBindingList value
) : SetValueCommand<AnimationOverrideController, AnimationClipBindingList>(receiver, value)
{
    protected override AnimationClipBindingList GetValue(AnimationOverrideController receiver)
    {
        ArgumentNullException.ThrowIfNull(receiver.OrNull(), nameof(receiver));
        return AnimationClipBindingList.Of(receiver);
    }

    protected override void SetValue(AnimationOverrideController receiver, AnimationClipBindingList? value)
    {
        ArgumentNullException.ThrowIfNull(receiver.OrNull(), nameof(receiver));
        // A null list changes nothing, and clips missing from the list keep their replacement.
        foreach (var (authored, replacement) in value ?? [])
        {
            // Matching by name lets bindings listed from an asset's own controller apply to this
            // one.
            receiver[authored.Name] = replacement;
        }
    }
}
