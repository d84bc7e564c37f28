using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Raises events at the chosen moments of its state: first the event asset, then the subscribers.</summary>
public class AnimatorStateEventInvoker : AnimatorBehaviour, IDisposable
{
    internal StateCallbackFlags _flags;
    internal ScriptableAnimatorStateEvent? _stateEnteredEvent;
    internal ScriptableAnimatorStateEvent? _stateExitedEvent;
    internal ScriptableAnimatorStateEvent? _stateIKEvent;
    internal ScriptableAnimatorStateEvent? _stateMovedEvent;
    internal ScriptableAnimatorStateEvent? _stateTransitionInEndedEvent;
    internal ScriptableAnimatorStateEvent? _stateTransitionOutStartedEvent;
    internal ScriptableAnimatorStateEvent? _stateUpdatedEvent;
    internal ScriptableAnimatorStateMachineEvent? _stateMachineEnteredEvent;
    internal ScriptableAnimatorStateMachineEvent? _stateMachineExitedEvent;

    private readonly AnimatorStateEventArgs _stateEventArgs = new();
    private readonly AnimatorStateMachineEventArgs _stateMachineEventArgs = new();
    private bool _hasTransitionedIn;
    private bool _isTransitioningOut;

    public event AnimatorStateEvent? StateEntered;
    public event AnimatorStateEvent? StateExited;
    public event AnimatorStateEvent? StateIK;
    public event AnimatorStateEvent? StateMoved;
    public event AnimatorStateEvent? StateTransitionInEnded;
    public event AnimatorStateEvent? StateTransitionOutStarted;
    public event AnimatorStateEvent? StateUpdated;
    public event AnimatorStateMachineEvent? StateMachineEntered;
    public event AnimatorStateMachineEvent? StateMachineExited;

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateEnter(animator, state, layer);
        _hasTransitionedIn = _isTransitioningOut = false;
        _stateEventArgs.Fill(animator, state, layer);
        Raise(StateCallbackFlags.StateEnter, _stateEnteredEvent, StateEntered);
        CheckTransitionIn(animator, state, layer);
    }

    public override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateUpdate(animator, state, layer);
        _stateEventArgs.Fill(animator, state, layer);
        Raise(StateCallbackFlags.StateUpdate, _stateUpdatedEvent, StateUpdated);
        CheckTransitionIn(animator, state, layer);
        CheckTransitionOut(animator, state, layer);
    }

    public override void OnStateExit(Animator animator, AnimatorStateInfo state, int layer)
    {
        _stateEventArgs.Fill(animator, state, layer);
        CheckTransitionOut(animator, state, layer);
        Raise(StateCallbackFlags.StateExit, _stateExitedEvent, StateExited);
        _hasTransitionedIn = _isTransitioningOut = false;
    }

    public override void OnStateMove(Animator animator, AnimatorStateInfo state, int layer)
    {
        _stateEventArgs.Fill(animator, state, layer);
        Raise(StateCallbackFlags.StateMove, _stateMovedEvent, StateMoved);
    }

    public override void OnStateIK(Animator animator, AnimatorStateInfo state, int layer)
    {
        _stateEventArgs.Fill(animator, state, layer);
        Raise(StateCallbackFlags.StateIKStep, _stateIKEvent, StateIK);
    }

    public override void OnStateMachineEnter(Animator animator, int machinePathHash)
    {
        (_stateMachineEventArgs.Animator, _stateMachineEventArgs.StateMachinePathHash) = (animator, machinePathHash);
        Raise(StateCallbackFlags.StateMachineEnter, _stateMachineEnteredEvent, StateMachineEntered);
    }

    public override void OnStateMachineExit(Animator animator, int machinePathHash)
    {
        (_stateMachineEventArgs.Animator, _stateMachineEventArgs.StateMachinePathHash) = (animator, machinePathHash);
        Raise(StateCallbackFlags.StateMachineExit, _stateMachineExitedEvent, StateMachineExited);
    }

    /// <summary>Forgets all subscribers; the event assets keep theirs.</summary>
    public virtual void Dispose()
    {
        StateEntered = StateExited = StateIK = StateMoved = StateUpdated = null;
        StateTransitionInEnded = StateTransitionOutStarted = null;
        StateMachineEntered = StateMachineExited = null;
        GC.SuppressFinalize(this);
    }

    protected override void OnDestroyed() => Dispose();

    private void CheckTransitionIn(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (!IsDestroyed && !_hasTransitionedIn && animator.GetCurrentState(layer).ShortNameHash == state.ShortNameHash)
        {
            _hasTransitionedIn = true;
            Raise(StateCallbackFlags.OnStateTransitionInEnded, _stateTransitionInEndedEvent, StateTransitionInEnded);
        }
    }

    private void CheckTransitionOut(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (IsDestroyed || _isTransitioningOut)
        {
            return;
        }

        var destination = animator.IsInTransition(layer)
            ? animator.GetNextState(layer)
            : animator.GetCurrentState(layer);
        if (destination.ShortNameHash != state.ShortNameHash)
        {
            _isTransitioningOut = true;
            Raise(
                StateCallbackFlags.OnStateTransitionOutStarted,
                _stateTransitionOutStartedEvent,
                StateTransitionOutStarted
            );
        }
    }

    private void Raise(StateCallbackFlags moment, ScriptableAnimatorStateEvent? asset, AnimatorStateEvent? subscribers)
    {
        if ((_flags & moment) != 0)
        {
            asset.OrNull()?.Invoke(_stateEventArgs);
            subscribers?.Invoke(this, _stateEventArgs);
        }
    }

    private void Raise(
        StateCallbackFlags moment,
        ScriptableAnimatorStateMachineEvent? asset,
        AnimatorStateMachineEvent? subscribers
    )
    {
        if ((_flags & moment) != 0)
        {
            asset.OrNull()?.Invoke(_stateMachineEventArgs);
            subscribers?.Invoke(this, _stateMachineEventArgs);
        }
    }
}
