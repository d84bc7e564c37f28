using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Changes an animator's parameters at the chosen moments of its state.</summary>
public abstract class AnimatorModifier : AnimatorBehaviour
{
    internal StateCallbackFlags _flags;

    public abstract void Apply(Animator animator);

    private protected override void OnCallback(StateCallbackFlags moment, Animator animator)
    {
        if ((_flags & moment) != 0 && !IsDestroyed)
        {
            Apply(animator);
        }
    }
}
