using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Listens, while active, to the <see cref="AnimatorStateEventInvoker"/> of a certain id on an animator. Setting
/// another animator subscribes at once, even while inactive.
/// </summary>
public abstract class AnimatorStateEventHandler : Component
{
    internal Animator? _animator;
    internal string? _behaviourID;
    internal StateCallbackFlags _flags;

    public Animator? Animator
    {
        get => _animator;
        set => SetAnimator(value);
    }

    /// <summary>Returns the first behaviour with that id, ignoring case.</summary>
    public static T? GetBehaviour<T>(IEnumerable<T> behaviours, string id)
        where T : AnimatorBehaviour
    {
        ArgumentNullException.ThrowIfNull(behaviours);
        ArgumentNullException.ThrowIfNull(id);
        return behaviours.FirstOrDefault(behaviour =>
            behaviour != null && id.Equals(behaviour.ID, StringComparison.OrdinalIgnoreCase)
        );
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        RegisterCallbacks(_animator);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        if (_animator != null)
        {
            UnregisterCallbacks(_animator);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (_animator != null)
        {
            // An animator may have been set while the handler was inactive.
            UnregisterCallbacks(_animator);
        }
    }

    public void SetAnimator(Animator? animator)
    {
        if (_animator != null)
        {
            UnregisterCallbacks(_animator);
        }

        _animator = animator;
        if (animator != null)
        {
            RegisterCallbacks(animator);
        }
    }

    /// <summary>
    /// Subscribes to the animator's events, also after it has got another controller. Registering again adds no second
    /// subscription.
    /// </summary>
    public void RegisterCallbacks(Animator? animator)
    {
        UnregisterCallbacks(animator);
        AnimatorBehaviour.Require(animator).BehavioursReplaced += RegisterCallbacks;
        if (FindInvoker(animator).OrNull() is not { } invoker)
        {
            return;
        }

        invoker.StateEntered += _flags.HasFlag(StateCallbackFlags.StateEnter) ? OnStateEntered : null;
        invoker.StateExited += _flags.HasFlag(StateCallbackFlags.StateExit) ? OnStateExited : null;
        invoker.StateIK += _flags.HasFlag(StateCallbackFlags.StateIKStep) ? OnStateInverseKinematics : null;
        invoker.StateMoved += _flags.HasFlag(StateCallbackFlags.StateMove) ? OnStateMoved : null;
        invoker.StateUpdated += _flags.HasFlag(StateCallbackFlags.StateUpdate) ? OnStateUpdated : null;
        invoker.StateMachineEntered += _flags.HasFlag(StateCallbackFlags.StateMachineEnter)
            ? OnStateMachineEntered
            : null;
        invoker.StateMachineExited += _flags.HasFlag(StateCallbackFlags.StateMachineExit) ? OnStateMachineExited : null;
    }

    public void UnregisterCallbacks(Animator? animator)
    {
        AnimatorBehaviour.Require(animator).BehavioursReplaced -= RegisterCallbacks;
        if (FindInvoker(animator).OrNull() is not { } invoker)
        {
            return;
        }

        invoker.StateEntered -= OnStateEntered;
        invoker.StateExited -= OnStateExited;
        invoker.StateIK -= OnStateInverseKinematics;
        invoker.StateMoved -= OnStateMoved;
        invoker.StateUpdated -= OnStateUpdated;
        invoker.StateMachineEntered -= OnStateMachineEntered;
        invoker.StateMachineExited -= OnStateMachineExited;
    }

    protected abstract void OnStateEntered(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments);

    protected abstract void OnStateExited(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments);

    protected abstract void OnStateInverseKinematics(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments);

    protected abstract void OnStateMoved(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments);

    protected abstract void OnStateUpdated(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments);

    protected abstract void OnStateMachineEntered(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs arguments);

    protected abstract void OnStateMachineExited(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs arguments);

    private AnimatorStateEventInvoker? FindInvoker(Animator? animator)
    {
        var invokers = AnimatorBehaviour.Require(animator).GetBehaviours<AnimatorStateEventInvoker>();
        return _behaviourID is null ? null : GetBehaviour(invokers, _behaviourID);
    }
}
