namespace Zipvale.Framework;

/// <summary>The moments of a state to which a behaviour reacts.</summary>
[Flags]
public enum StateCallbackFlags
{
    None = 0,
    StateEnter = 2,
    StateExit = 4,
    StateIKStep = 8,
    StateMove = 16,
    StateUpdate = 32,
    StateMachineEnter = 64,
    StateMachineExit = 128,

    /// <summary>
    /// The state has become its layer's current one. Only <see cref="AnimatorStateEventInvoker"/> reacts to it.
    /// </summary>
    OnStateTransitionInEnded = 256,

    /// <summary>
    /// A transition to another state has begun. Only <see cref="AnimatorStateEventInvoker"/> reacts to it.
    /// </summary>
    OnStateTransitionOutStarted = 512,
}
