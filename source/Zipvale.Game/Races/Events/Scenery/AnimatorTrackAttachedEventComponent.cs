/*
 * Turns the configured names into hashes in Init, then plays them: the first on Reset, the second
 * when a train passes, the third at the event's end. A null hash means that there is nothing to
 * play at that point. Trigger can also set a speed parameter in the animator from the train's
 * velocity.
 */
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Plays an animation of the scenery when a train passes, and another at the event's end.</summary>
public class AnimatorTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    private const float NormalVelocity = 4;

    internal Animator? _animator;
    internal string _initAnimationName = "";
    internal string _animationName = "";
    internal string _endAnimationName = "";

    /// <summary>Whether the names for the start and the end are animator triggers instead of states.</summary>
    internal bool _smoothTransition;
    internal bool _multiplySpeedWithTrainVelocity;
    internal string _speedMultiplierParamName = "SpeedMultiplier";

    /// <summary>
    /// The animation's speed for a train that has the velocity in the next field; 1 is the normal speed.
    /// </summary>
    internal float _animationMultiplyerAtNormalVelocity = 1;
    internal float _trainVelocityUsedToSetDefaultMultiplier = NormalVelocity;

    /// <summary>
    /// Animation speed for a train at NormalVelocity.
    /// </summary>
    private float _speedFactor;
    private int? _initAnimationHash;
    private int? _animationHash;
    private int? _endAnimationHash;
    private int _speedMultiplierParamHash;

    public override void Init(TrackAttachedEvent trackAttachedEvent)
    {
        base.Init(trackAttachedEvent);
        // NormalVelocity cancels out in Trigger. With a multiplier of 1 set for velocity 8, the
        // factor is 1 * 4 / 8 = 0.5, and a train at 8 gets 0.5 * 8 / 4 = 1. The divisor must not
        // be 0.
        _speedFactor = _animationMultiplyerAtNormalVelocity * NormalVelocity / _trainVelocityUsedToSetDefaultMultiplier;
        _initAnimationHash = HashOf(_initAnimationName);
        _animationHash = HashOf(_animationName);
        _endAnimationHash = HashOf(_endAnimationName);
        _speedMultiplierParamHash = Animator.HashOf(_speedMultiplierParamName);
    }

    public override void Reset()
    {
        base.Reset();
        if (_animator != null && _initAnimationHash is { } state)
        {
            // Played as a state even with _smoothTransition, so the initial name must be that of a
            // state, not a trigger.
            _animator.Play(state);
        }
    }

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        if (_animator == null || _animationHash is not { } animation)
        {
            return;
        }

        if (_multiplySpeedWithTrainVelocity && TrainOf(vehicleBase) is { } train)
        {
            // Set before the animation starts, so that it begins at the right speed. The end
            // animation does not set it again.
            _animator.SetFloat(_speedMultiplierParamHash, _speedFactor * train.CurrentVelocity / NormalVelocity);
        }

        Play(_animator, animation);
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        if (_animator != null && _endAnimationHash is { } animation)
        {
            Play(_animator, animation);
        }
    }

    private void Play(Animator animator, int hash)
    {
        if (_smoothTransition)
        {
            animator.SetTrigger(hash);
        }
        else
        {
            animator.Play(hash);
        }
    }

    /// <summary>
    /// Null keeps an empty name apart from a real hash, which may be any number.
    /// </summary>
    private static int? HashOf(string name) => name.Length > 0 ? Animator.HashOf(name) : null;
}
