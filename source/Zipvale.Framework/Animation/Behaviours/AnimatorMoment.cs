using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Raises an event in the first frame at or after a certain point of a loop, once a loop at most. If the loop ends
/// before there is such a frame, the event is skipped.
/// </summary>
public sealed class AnimatorMoment : AnimatorBehaviour, IDisposable
{
    internal ScriptableAnimatorStateEvent? _event;

    /// <summary>Whether the event is raised only once each time the state is entered.</summary>
    internal bool _isOneShot;

    /// <summary>The event is raised only in every n-th loop, beginning with the first.</summary>
    internal int _iterationInterval = 1;

    /// <summary>The point within a loop, from 0 to 1; a looping clip never reaches 1.</summary>
    internal float _normalizedTime;

    /// <summary>
    /// Whether the event also requires a float parameter to be at least the minimum and below the maximum.
    /// </summary>
    internal bool _useParameter;
    internal string _parameterName = "";
    internal float _parameterMinValue;
    internal float _parameterMaxValue;

    private readonly AnimatorStateEventArgs _stateEventArgs = new();
    private bool _hasTriggered;
    private bool _hasTriggeredForIteration;

    public event AnimatorStateEvent? Triggered;

    public override void OnStateEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateEnter(animator, state, layer);
        _hasTriggered = _hasTriggeredForIteration = false;
    }

    public override void OnStateUpdate(Animator animator, AnimatorStateInfo state, int layer)
    {
        base.OnStateUpdate(animator, state, layer);
        if (ParameterValidForTrigger(animator) && ShouldTrigger(state))
        {
            _hasTriggered = _hasTriggeredForIteration = true;
            _stateEventArgs.Fill(animator, state, layer);
            _event.OrNull()?.Invoke(_stateEventArgs);
            Triggered?.Invoke(this, _stateEventArgs);
        }
    }

    public void Dispose() => Triggered = null;

    protected override void OnLooped()
    {
        base.OnLooped();
        _hasTriggeredForIteration = false;
    }

    protected override void OnDestroyed() => Dispose();

    private bool ParameterValidForTrigger(Animator animator) =>
        !_useParameter
        || animator.GetFloat(_parameterName) is var value && value >= _parameterMinValue && value < _parameterMaxValue;

    private bool ShouldTrigger(AnimatorStateInfo stateInfo)
    {
        // A clip that does not loop stays at 1: that is the end of its only loop, not the start of another.
        var loop = stateInfo.IsLooping ? Iteration : 0;
        return !_hasTriggeredForIteration
            && stateInfo.NormalizedTime - loop >= Math.Clamp(_normalizedTime, 0, 1)
            && loop % Math.Max(_iterationInterval, 1) == 0
            && !(_isOneShot && _hasTriggered);
    }
}
