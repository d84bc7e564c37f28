using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The crane swings his arm over the track, faster for a faster train, and back at the event's end.</summary>
public class HooksbyTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    /// <summary>Lower limit for the velocity: for an almost stationary train the swing would never end.</summary>
    private const float SlowestVelocity = 0.1f;

    internal Transform _armRotationAnchor = null!;

    /// <summary>The local rotations of these two are the arm's poses.</summary>
    internal Transform _armActiveAnchor = null!;
    internal Transform _armInactiveAnchor = null!;

    /// <summary>Duration of a swing in seconds, for a train that has the velocity in the next field.</summary>
    internal float _animationDuration = 1;
    internal float _trainVelocityUsedToSetDefaultDuration = 4;

    private float _currentAnimationDuration = 1;
    private Tween? _rotationTweener;

    public override void Init(TrackAttachedEvent trackAttachedEvent)
    {
        base.Init(trackAttachedEvent);
        Rest();
    }

    public override void Reset()
    {
        base.Reset();
        Rest();
    }

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        if (TrainOf(vehicleBase) is { } train)
        {
            var velocity = MathF.Max(train.CurrentVelocity, SlowestVelocity);
            _currentAnimationDuration = _trainVelocityUsedToSetDefaultDuration * _animationDuration / velocity;
            TurnTo(_armActiveAnchor);
        }
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        TurnTo(_armInactiveAnchor);
    }

    protected override void OnDestroyed()
    {
        _rotationTweener?.Kill();
        base.OnDestroyed();
    }

    private void Rest()
    {
        // A running swing would otherwise continue in the next race.
        _rotationTweener?.Kill();
        _armRotationAnchor.LocalRotation = _armInactiveAnchor.LocalRotation;
    }

    private void TurnTo(Transform pose)
    {
        _rotationTweener?.Kill();
        _rotationTweener = _armRotationAnchor
            .TurnLocalTo(pose.LocalRotation, _currentAnimationDuration)
            .SetEase(Ease.InOutQuad);
    }
}
