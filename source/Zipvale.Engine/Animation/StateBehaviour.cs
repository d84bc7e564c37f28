namespace Zipvale.Engine;

/// <summary>Callbacks of a state of an animation controller. Each animator has its own instance.</summary>
public abstract class StateBehaviour : EngineObject
{
    /// <summary>Called when the transition into the state begins, while the earlier state still fades out.</summary>
    public virtual void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer) { }

    public virtual void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>Called when the transition out of the state has ended.</summary>
    public virtual void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>Called in every frame after the pose was applied, which this may change.</summary>
    public virtual void OnStateMove(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>Called after <see cref="OnStateMove"/>, for parts that reach for a target or look at it.</summary>
    public virtual void OnStateIK(Animator animator, AnimatorStateInfo state, int layer) { }

    public virtual void OnStateMachineEnter(Animator animator, int machinePathHash) { }

    public virtual void OnStateMachineExit(Animator animator, int machinePathHash) { }

    /// <summary>Called when its animator is destroyed, or takes a controller with other states.</summary>
    protected virtual void OnDestroyed() { }

    internal override void DestroySelf()
    {
        if (!IsDestroyed)
        {
            Listeners.Notify(OnDestroyed);
            MarkDestroyed();
        }
    }
}

/// <summary>An animator's state and its normalised time, whose whole part counts the completed loops.</summary>
public readonly record struct AnimatorStateInfo(
    int ShortNameHash,
    int FullPathHash,
    float NormalizedTime,
    float Length,
    bool IsLooping
)
{
    public bool IsName(string name) =>
        Animator.HashOf(name) is var hash && (hash == ShortNameHash || hash == FullPathHash);
}
