/*
 * Flies one object along a list of waypoints by tween. PlaySequence ends the flight in progress,
 * puts the container back at the centre point, may rotate that point, and only then lets BuildPath
 * read the waypoints. A flight either loops without end or is wrapped by AppearFor, which grows
 * the object at the start and shrinks it at the end. OnCreate must have run first, since flights
 * use the scale and rotations it records.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.MapAerialObjectsController;

namespace Zipvale.Game;

/// <summary>A bird or a balloon that flies a path over the map, in either direction.</summary>
public sealed class MapAerialObject : Component
{
    public enum eAerialObjects
    {
        FLYINGBIRD_BLUE = 0,
        FLYINGBIRD_RED = 1,
        FLYINGBIRD_ORANGE = 2,
        PIDGEON = 3,
        SEAGULL = 4,
        STERNA = 5,
        ALBATROSS = 6,
        HOT_AIR_BALLOON_1 = 7,
        HOT_AIR_BALLOON_2 = 8,
        HOT_AIR_BALLOON_3 = 9,
        HOT_AIR_BALLOON_4 = 10,
    }

    public const float DEFAULT_AERIAL_SEQUENCE_DURATION = 15;
    public const float DEFAULT_APPEARING_DURATION = 0;

    private const float LookAhead = 0.001f;

    internal Transform _baseContainer = null!;
    internal Transform _aerialObjectTransform = null!;
    internal Animator? _animator;
    internal float _duration = DEFAULT_AERIAL_SEQUENCE_DURATION;
    internal Ease _easeType = Ease.Linear;
    internal float _appearDisappearDuration = DEFAULT_APPEARING_DURATION;

    /// <summary>
    /// Ends the animator's pause of up to 2 seconds. It is started only when there is an animator,
    /// so its OnDone can use _animator without a check.
    /// </summary>
    private readonly Timer _animationDesyncTimer = new(0);
    private Tween? _aerialSequence;
    private Vector3 _initialObjectScale;
    private Quaternion _initialLocalRotation;
    private Quaternion _initialAerialObjectWorldlRotation;

    public bool IsPlayingSequence => _aerialSequence is { IsAlive: true, IsPlaying: true };

    protected override void OnCreate()
    {
        base.OnCreate();
        // Recorded before a flight changes them, because later flights start from these values
        // again.
        _initialAerialObjectWorldlRotation = _aerialObjectTransform.Rotation;
        _initialObjectScale = _aerialObjectTransform.LocalScale;
        _initialLocalRotation = _baseContainer.LocalRotation;
        _animationDesyncTimer.OnDone = () => _animator!.Speed = 1;
    }

    protected override void Update()
    {
        base.Update();
        _animationDesyncTimer.Update();
    }

    public void PlaySequence(AerialData data)
    {
        StopSequence();
        _baseContainer.SceneObject.SetActive(true);
        if (_animator != null)
        {
            // Start the animation a little later, so that birds of the same kind do not flap in sync.
            _animator.Speed = 0;
            _animationDesyncTimer.Start(Dice.Range(0f, 2f));
        }

        (_baseContainer.Position, _baseContainer.LocalRotation) = (data.CenterPoint.Position, _initialLocalRotation);
        if (data.RandomizeRotation)
        {
            // Turns the waypoints too, as they are children of this point, so it must come before
            // BuildPath reads their world positions.
            data.CenterPoint.Rotate(new Vector3(0, 0, Dice.Range(0f, 360f)));
        }

        var path = BuildPath(data);
        var flyer = _aerialObjectTransform;
        flyer.Position = path[0];
        var flight = flyer.FollowPath(path[1..], _duration).SetLookAhead(LookAhead).SetEase(_easeType);
        // An endless flight skips the scaling and keeps IsPlayingSequence true until StopSequence.
        _aerialSequence = data.IsInfintiePath ? flight.SetLoops(-1, LoopKind.Further) : AppearFor(flight);
        if (data.PreserveWordRotation)
        {
            _aerialSequence.OnUpdate(() => flyer.Rotation = _initialAerialObjectWorldlRotation);
        }
    }

    public void StopSequence()
    {
        _aerialSequence?.Kill();
        _aerialSequence = null;
    }

    private static Vector3[] BuildPath(AerialData data)
    {
        var path = data.Waypoints.ConvertAll(static waypoint => waypoint.Position);
        // Waypoints A, B, C become A, B, C, A, so a reversed loop still starts at A: A, C, B, A.
        if (data.CreateClosedLoop)
        {
            path.Add(path[0]);
        }

        if (Dice.Range(1, 10) % 2 == 1)
        {
            path.Reverse();
        }

        return [.. path];
    }

    private Sequence AppearFor(Tween flight)
    {
        var flyer = _aerialObjectTransform;
        flyer.LocalScale = Vector3.Zero;
        // With a flight of 15 seconds and a scaling time of 2, the object grows from second 0 to 2
        // and shrinks from 13 to 15.
        return new Sequence(this)
            .Append(flight)
            .Insert(0, flyer.ScaleTo(_initialObjectScale, _appearDisappearDuration).SetEase(Ease.Linear))
            .Insert(
                _duration - _appearDisappearDuration,
                flyer.ScaleTo(0, _appearDisappearDuration).SetEase(Ease.Linear)
            );
    }
}
