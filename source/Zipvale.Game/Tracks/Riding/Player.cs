using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Drives one vehicle: by a throttle that is held, or by taps that each add a little speed.</summary>
public class Player : SubjectObserver
{
    private const float TapDecelerationDelay = 0.5f;

    internal VehicleBase? _vehicle;

    // Velocities in units a second, and accelerations in units a second squared.
    internal float _maxForwardVelocity = 30;
    internal float _maxBackwardVelocity = -20;
    internal float _acceleration = 25;
    internal float _deceleration = 50;
    internal float _backwardAcceleration = 25;
    internal float _tapAcceleration = 400;
    internal float _tapDeceleration = 10;

    [NotStored]
    internal float _currentVelocity;

    [NotStored]
    internal float _totalDistance;

    private readonly Timer _tapDecelerationStartTimer = new(TapDecelerationDelay);
    private bool _tapDecelerationActive = true;
    private Tuning? _initialTuning;

    public enum ePlayerDriveType
    {
        NONE = 0,
        HANDLE = 1,
        TAP = 2,
    }

    public VehicleBase? Vehicle
    {
        get => _vehicle.OrNull();
        set => _vehicle = value;
    }

    public float CurrentVelocity
    {
        get => _currentVelocity;
        set => _currentVelocity = value;
    }

    public float MaxForwardVelocity
    {
        get => _maxForwardVelocity;
        set => _maxForwardVelocity = value;
    }

    public float MaxBackwardVelocity
    {
        get => _maxBackwardVelocity;
        set => _maxBackwardVelocity = value;
    }

    public float Acceleration
    {
        get => _acceleration;
        set => _acceleration = value;
    }

    public float Deceleration
    {
        get => _deceleration;
        set => _deceleration = value;
    }

    public float BackwardAcceleration
    {
        get => _backwardAcceleration;
        set => _backwardAcceleration = value;
    }

    public float TapAcceleration
    {
        get => _tapAcceleration;
        set => _tapAcceleration = value;
    }

    public float TapDeceleration
    {
        get => _tapDeceleration;
        set => _tapDeceleration = value;
    }

    public float TotalDistance => _totalDistance;

    public float TargetVelocity { get; set; }

    public bool IsAutoPilotOn { get; set; }

    public ePlayerDriveType PlayerDriveType
    {
        get;
        set
        {
            field = value;
            _tapDecelerationActive = false;
            if (value != ePlayerDriveType.TAP)
            {
                _tapDecelerationStartTimer.Stop();
            }
            else if (!_tapDecelerationStartTimer.IsStarted)
            {
                _tapDecelerationStartTimer.Start();
            }
        }
    } = ePlayerDriveType.HANDLE;

    /// <summary>The throttle: from -1, full speed back, to 1, full speed ahead.</summary>
    public float TargetVelocityRatio
    {
        get;
        set
        {
            field = Math.Clamp(value, -1, 1);
            TargetVelocity = field >= 0 ? _maxForwardVelocity * field : _maxBackwardVelocity * -field;
        }
    }

    protected override void Update()
    {
        base.Update();
        if (_vehicle == null)
        {
            return;
        }

        UpdateVelocity();
        if (_currentVelocity != 0)
        {
            Move();
        }

        if (PlayerDriveType == ePlayerDriveType.TAP)
        {
            _tapDecelerationStartTimer.Update();
        }
    }

    /// <summary>
    /// Stores the tuning, and lets the vehicle slow down between taps. Needed once for each player, also for a copy.
    /// </summary>
    public virtual void Init()
    {
        _initialTuning = new Tuning(
            _maxForwardVelocity,
            _maxBackwardVelocity,
            _acceleration,
            _deceleration,
            _backwardAcceleration,
            _tapAcceleration,
            _tapDeceleration
        );
        _tapDecelerationStartTimer.IsHandlingPauseManager = true;
        _tapDecelerationStartTimer.OnDone = OnTapDecelerationStartTimerDone;
    }

    /// <summary>Restores the tuning stored by <see cref="Init"/>, and sets the throttle to full speed ahead.</summary>
    public void ResetToInitialMaxVelocity()
    {
        if (_initialTuning is { } tuning)
        {
            (
                _maxForwardVelocity,
                _maxBackwardVelocity,
                _acceleration,
                _deceleration,
                _backwardAcceleration,
                _tapAcceleration,
                _tapDeceleration
            ) = tuning;
        }

        TargetVelocityRatio = 1;
        _tapDecelerationActive = false;
    }

    public void OnTap()
    {
        if (PlayerDriveType == ePlayerDriveType.TAP)
        {
            _tapDecelerationActive = false;
            _tapDecelerationStartTimer.Restart();
            _currentVelocity = MathF.Min(_currentVelocity + _tapAcceleration * Time.DeltaTime, _maxForwardVelocity);
        }
    }

    protected virtual void UpdateVelocity()
    {
        switch (PlayerDriveType)
        {
            case ePlayerDriveType.TAP when _tapDecelerationActive:
                _currentVelocity = MathF.Max(_currentVelocity - _tapDeceleration * Time.DeltaTime, 0);
                break;
            case ePlayerDriveType.HANDLE when _currentVelocity != TargetVelocity:
                FollowThrottle();
                break;
        }
    }

    protected virtual void Move()
    {
        var step = _currentVelocity * Time.DeltaTime;
        var total = _totalDistance + step;
        _totalDistance = MathF.Max(total, 0);
        _vehicle!.MoveBy(total < 0 ? total : step);
    }

    protected virtual void OnTapDecelerationStartTimerDone() => _tapDecelerationActive = true;

    private void FollowThrottle()
    {
        var isSlower = _currentVelocity < TargetVelocity;
        var rate =
            isSlower ? _acceleration
            : _vehicle!.IsGoingBackwards ? _backwardAcceleration
            : _deceleration;
        _currentVelocity = Math.Clamp(
            Interpolation.MoveTowards(_currentVelocity, TargetVelocity, rate * Time.DeltaTime),
            _maxBackwardVelocity,
            _maxForwardVelocity
        );
        if (_currentVelocity != 0)
        {
            _vehicle!.IsGoingBackwards = _currentVelocity < 0;
        }
    }

    private sealed record Tuning(
        float MaxForwardVelocity,
        float MaxBackwardVelocity,
        float Acceleration,
        float Deceleration,
        float BackwardAcceleration,
        float TapAcceleration,
        float TapDeceleration
    );
}
