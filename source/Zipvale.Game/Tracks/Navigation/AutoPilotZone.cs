/*
 * Runs a braking sequence driven by four trigger detectors. A slow gate that accepts a player
 * switches both slow gates off, switches on the stop detector of the same number and starts a
 * timed ramp, which Update advances in fixed steps. The stop detector ends the ramp, zeroes the
 * player's speed, raises the arrival event and leaves the detectors off. ActivateSlowGate has to
 * be called before the zone reacts again.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Slows a vehicle that enters through one of two gates, and stops it at that gate's arrival point.</summary>
public class AutoPilotZone : Component
{
    /// <summary>In seconds.</summary>
    public const float TIME_TO_SLOW = 0.8f;

    internal float _slowVelocityRatio = 0.2f;
    internal PlayerDetector _slowDetector1 = null!;
    internal PlayerDetector _slowDetector2 = null!;
    internal PlayerDetector _stopDetector1 = null!;
    internal PlayerDetector _stopDetector2 = null!;
    internal bool _deactivateOnStart = true;

    /// <summary>Whether a gate affects only vehicles that face its direction.</summary>
    internal bool _checkDirection;

    private float _startVelocityRatio = 1;
    private bool _isGoingBackward;
    private bool _slowDownTrain;
    private float _currentTime;
    /// <summary>
    /// Frame time not yet used up by fixed steps.
    /// </summary>
    private float _sinceStep;
    private Player? _player;

    public event Action<Player>? OnPlayerArrived;
    public event Action? OnPlayerHitSlowGate;

    public enum eGateName
    {
        NONE = 0,
        GATE1 = 1,
        GATE2 = 2,
    }

    /// <summary>
    /// Keeps its value after arrival, so arrival handlers can read it; ActivateSlowGate resets it
    /// to NONE.
    /// </summary>
    public eGateName EnterFromGate { get; private set; }

    public float CurrentVelocityRatio { get; private set; } = 1;

    protected override void Start()
    {
        base.Start();
        if (_deactivateOnStart)
        {
            DeactivateSlowGate();
        }

        // The stop detectors stay off until a slow gate accepts a player, so that they cannot halt
        // a vehicle that has just driven in.
        DeactivateArrivalZone();
        _slowDetector1.OnPlayerEnter += OnSlowGate1Enter;
        _slowDetector2.OnPlayerEnter += OnSlowGate2Enter;
        _stopDetector1.OnPlayerEnter += StopPlayer;
        _stopDetector2.OnPlayerEnter += StopPlayer;
        EnterFromGate = eGateName.NONE;
    }

    protected override void Update()
    {
        base.Update();
        _sinceStep += _slowDownTrain ? Time.DeltaTime : 0;
        // With a step of 0.02 s, a frame of 0.05 s runs two steps and carries 0.01 s over. The
        // flag is tested before each step because SlowDown can end the ramp within the loop.
        for (; _slowDownTrain && _sinceStep >= Time.FixedStep; _sinceStep -= Time.FixedStep)
        {
            SlowDown();
        }
    }

    protected override void OnDestroyed()
    {
        _slowDetector1.OnPlayerEnter -= OnSlowGate1Enter;
        _slowDetector2.OnPlayerEnter -= OnSlowGate2Enter;
        _stopDetector1.OnPlayerEnter -= StopPlayer;
        _stopDetector2.OnPlayerEnter -= StopPlayer;
        base.OnDestroyed();
    }

    public void ActivateSlowGate()
    {
        Switch(_slowDetector1, _slowDetector2, true, true);
        EnterFromGate = eGateName.NONE;
    }

    public void DeactivateSlowGate() => Switch(_slowDetector1, _slowDetector2, false, false);

    public void DeactivateArrivalZone() => Switch(_stopDetector1, _stopDetector2, false, false);

    public void SetTargetVehicle(VehicleBase? targetVehicle) =>
        _stopDetector1.TargetVehicle = _stopDetector2.TargetVehicle = targetVehicle;

    public void OnSlowGate1Enter(Player player) => Enter(player, eGateName.GATE1, _slowDetector1);

    public void OnSlowGate2Enter(Player player) => Enter(player, eGateName.GATE2, _slowDetector2);

    public virtual void InitializePlayerSpeed(Player player)
    {
        (_currentTime, _sinceStep, _slowDownTrain) = (0, 0, true);
        if (!_checkDirection)
        {
            // Stays false while _checkDirection is on, so the target ratio then keeps its sign.
            _isGoingBackward = player.CurrentVelocity < 0;
        }

        var reference = !_checkDirection && _isGoingBackward ? player.MaxBackwardVelocity : player.MaxForwardVelocity;
        // A maximum of 0 gives a ratio of 0 instead of a division by zero.
        _startVelocityRatio = reference == 0 ? 0 : player.CurrentVelocity / reference;
    }

    public void SetAutoPilotVelocity(Player? player, float currentSpeedRatio)
    {
        if (player != null)
        {
            player.IsAutoPilotOn = true;
            player.TargetVelocityRatio = _isGoingBackward ? -currentSpeedRatio : currentSpeedRatio;
        }
    }

    /// <summary>Gives the throttle back to the driver.</summary>
    public void StopAutomaticMouvement(Player player) =>
        (_slowDownTrain, player.IsAutoPilotOn, _startVelocityRatio) = (false, false, 1);

    public void StopPlayer(Player player)
    {
        StopAutomaticMouvement(player);
        (player.TargetVelocityRatio, player.CurrentVelocity) = (0, 0);
        // Handlers run before the detectors are switched off, so a call to ActivateSlowGate from
        // inside one is undone by the lines below.
        OnPlayerArrived?.Invoke(player);
        DeactivateSlowGate();
        DeactivateArrivalZone();
    }

    private void Enter(Player player, eGateName gate, PlayerDetector detector)
    {
        _player = player;
        // A negative dot product means that the vehicle faces against the gate; one at a right
        // angle gives 0 and passes, as does a player without a vehicle. A rejected entry leaves
        // the gates switched on.
        if (
            _checkDirection
            && player.Vehicle != null
            && Vector3.Dot(player.Vehicle.Transform.Forward, detector.Transform.Forward) < 0
        )
        {
            return;
        }

        EnterFromGate = gate;
        DeactivateSlowGate();
        Switch(_stopDetector1, _stopDetector2, gate == eGateName.GATE1, gate == eGateName.GATE2);
        InitializePlayerSpeed(player);
        OnPlayerHitSlowGate?.Invoke();
    }

    private void SlowDown()
    {
        _currentTime += Time.FixedStep;
        var progress = _currentTime / TIME_TO_SLOW;
        // From a start ratio of 1 to a slow ratio of 0.2, 0.4 s is half of TIME_TO_SLOW and gives
        // 0.6.
        CurrentVelocityRatio = Interpolation.Lerp(_startVelocityRatio, _slowVelocityRatio, progress);
        // The step that completes the ramp sets no new target. It only lets go of the player,
        // whose autopilot stays on until StopAutomaticMouvement.
        if (progress < 1)
        {
            SetAutoPilotVelocity(_player, CurrentVelocityRatio);
        }
        else
        {
            (_player, _slowDownTrain) = (null, false);
        }
    }

    private static void Switch(PlayerDetector first, PlayerDetector second, bool isFirstOn, bool isSecondOn)
    {
        first.SceneObject.SetActive(isFirstOn);
        second.SceneObject.SetActive(isSecondOn);
    }
}
