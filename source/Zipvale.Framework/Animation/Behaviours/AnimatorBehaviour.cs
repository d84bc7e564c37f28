using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A state behaviour that code can find by its id, and that counts the loops of its state.</summary>
public abstract class AnimatorBehaviour : StateBehaviour, IAnimatorBehaviour
{
    internal string? _id;

    private readonly AnimatorStateEventArgs _stateEventArgs = new();
    private float _previousNormalizedTime;

    public event AnimatorStateEvent? Looped;

    public virtual string? ID => _id;

    /// <summary>The loops completed since the state was entered.</summary>
    public int Iteration { get; private set; }

    /// <summary>Returns the animator's first behaviour of that type and id, ignoring case.</summary>
    public static T? Find<T>(Animator? animator, string id)
        where T : AnimatorBehaviour => AnimatorStateEventHandler.GetBehaviour(Require(animator).GetBehaviours<T>(), id);

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        Iteration = 0;
        _previousNormalizedTime = state.NormalizedTime;
        OnCallback(StateCallbackFlags.StateEnter, animator);
    }

    public override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
        Iteration = (int)state.NormalizedTime;
        var hasLooped = state.IsLooping && Iteration > (int)_previousNormalizedTime;
        _previousNormalizedTime = state.NormalizedTime;
        if (hasLooped)
        {
            _stateEventArgs.Fill(animator, state, layer);
            OnLooped();
        }

        OnCallback(StateCallbackFlags.StateUpdate, animator);
    }

    public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer) =>
        OnCallback(StateCallbackFlags.StateExit, animator);

    public override void OnStateMove(Animator animator, AnimatorStateInfo state, int layer) =>
        OnCallback(StateCallbackFlags.StateMove, animator);

    public override void OnStateIK(Animator animator, AnimatorStateInfo state, int layer) =>
        OnCallback(StateCallbackFlags.StateIKStep, animator);

    public override void OnStateMachineEnter(Animator animator, int machinePathHash) =>
        OnCallback(StateCallbackFlags.StateMachineEnter, animator);

    public override void OnStateMachineExit(Animator animator, int machinePathHash) =>
        OnCallback(StateCallbackFlags.StateMachineExit, animator);

    protected virtual void OnLooped() => Looped?.Invoke(this, _stateEventArgs);

    /// <summary>Receives every engine callback, for behaviours that treat them all alike.</summary>
    private protected virtual void OnCallback(StateCallbackFlags moment, Animator animator) { }

    internal static Animator Require(Animator? animator) =>
        animator != null ? animator : throw new ArgumentNullException(nameof(animator));
}
