using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Raises animator event assets by their key, with the state that an animator is in. Kept for other games.
/// </summary>
public sealed class AnimatorStateEventInvokerBehaviour : Component
{
    internal Animator _animator = null!;
    internal int _layerIndex;
    internal ScriptableStringAnimatorEventPairings _stringEventPairs = null!;

    public void InvokeEvent(string eventKey)
    {
        var pair = _stringEventPairs.Find(eventKey);
        pair.AnimatorStateEvent.OrNull()
            ?.Invoke(new AnimatorStateEventArgs().Fill(_animator, _animator.GetCurrentState(_layerIndex), _layerIndex));
        pair.AnimatorStateMachineEvent.OrNull()
            ?.Invoke(
                new AnimatorStateMachineEventArgs
                {
                    Animator = _animator,
                    StateMachinePathHash = _animator.GetCurrentState(_layerIndex).FullPathHash,
                }
            );
    }
}
