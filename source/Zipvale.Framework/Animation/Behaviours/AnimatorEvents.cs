using Zipvale.Engine;

namespace Zipvale.Framework;

public delegate void AnimatorStateEvent(IAnimatorBehaviour sender, IAnimatorStateEventArgs arguments);

public delegate void AnimatorStateMachineEvent(IAnimatorBehaviour sender, IAnimatorStateMachineEventArgs arguments);

/// <summary>The sender of an animator event.</summary>
public interface IAnimatorBehaviour;

public interface IAnimatorStateEventArgs;

public interface IAnimatorStateMachineEventArgs;

/// <summary>The state of an animator at an event. Senders reuse it: copy what is to be kept.</summary>
public sealed class AnimatorStateEventArgs : IAnimatorStateEventArgs
{
    public Animator? Animator { get; set; }
    public int LayerIndex { get; set; }
    public AnimatorStateInfo StateInfo { get; set; }

    internal AnimatorStateEventArgs Fill(Animator animator, AnimatorStateInfo state, int layer)
    {
        (Animator, StateInfo, LayerIndex) = (animator, state, layer);
        return this;
    }
}

/// <summary>
/// The group of states that an animator entered or left. Senders reuse the object: copy what is to be kept.
/// </summary>
public sealed class AnimatorStateMachineEventArgs : IAnimatorStateMachineEventArgs
{
    public Animator? Animator { get; set; }
    public int StateMachinePathHash { get; set; }
}

public sealed class ScriptableAnimatorStateEvent : ScriptableEvent<IAnimatorStateEventArgs>;

/// <summary>Kept for other games.</summary>
public sealed class ScriptableAnimatorStateEventHandler : ScriptableEventHandler<IAnimatorStateEventArgs>;

public sealed class ScriptableAnimatorStateMachineEvent : ScriptableEvent<IAnimatorStateMachineEventArgs>;

/// <summary>Kept for other games.</summary>
public sealed class ScriptableAnimatorStateMachineEventHandler : ScriptableEventHandler<IAnimatorStateMachineEventArgs>;
