/*
 * Drives the gate and both lights from one timer. Trigger and the event's end each call Turn,
 * which stores the start angles, target angles and final colour and starts the timer. Update
 * advances that timer, whose callbacks turn the gate, swap the lights while _isBlinking is set,
 * and finally apply the target. Init must run first, because it creates the light materials and
 * connects the callbacks, and it also puts the gate and lights back for a new race.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A gate that opens for a train while its two lights blink, shows green, and closes at the event's end.</summary>
public class RoadCrossingTrackAttachedEventComponent : RaceTrackAttachedEventComponent
{
    private const float BLINKING_SPEED = 0.2f;

    /// <summary>The gate opens more slowly for trains below this velocity.</summary>
    private const float NormalVelocity = 4;

    /// <summary>Lower limit for the velocity: for an almost stationary train the gate would never open.</summary>
    private const float SlowestVelocity = 0.1f;

    internal Transform _gateAnchor = null!;
    internal Renderer _leftLight = null!;
    internal Renderer _rightLight = null!;
    internal float _defaultTimeToRaiseGate = 1;

    /// <summary>Local Euler angles.</summary>
    internal Vector3 _raisedGateRotation;
    internal Vector3 _defaultGateRotation;
    internal Color _lightOff;
    internal Color _redLightOn;
    internal Color _greenLightOn;

    private readonly Timer _raiseGateTimer = new(0) { IsHandlingPauseManager = true };
    private bool _isBlinking;
    private bool _leftLightBlinking;
    private float _lightsBlinkingTimeElapsed;
    private Vector3 _startRotation;
    private Vector3 _targetRotation;
    private Material? _leftLightMaterialCopy;
    private Material? _rightLightMaterialCopy;
    private Color _targetColor;

    public override void Init(TrackAttachedEvent trackAttachedEvent)
    {
        base.Init(trackAttachedEvent);
        // Init can run again for a later race. The null check keeps the first material copies and
        // callbacks instead of making new ones.
        if (_leftLightMaterialCopy == null)
        {
            _leftLight.OwnMaterial(ref _leftLightMaterialCopy);
            _rightLight.OwnMaterial(ref _rightLightMaterialCopy);
            _raiseGateTimer.OnUpdate = OnRaiseGateUpdate;
            _raiseGateTimer.OnDone = OnRaiseGateDone;
        }

        // A running gate animation would otherwise continue in the next race.
        _raiseGateTimer.Stop();
        ShowLights(_redLightOn, _redLightOn);
        _gateAnchor.LocalEulerAngles = _defaultGateRotation;
    }

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        if (TrainOf(vehicleBase) is { } train)
        {
            // Pace lies between 0.025 and 1 and divides the default time of 1 second: velocity 2
            // gives 0.5 and 2 seconds, velocity 8 is cut to 4 and gives 1 second, and a standing
            // train gives 40 seconds.
            var pace = Math.Clamp(train.CurrentVelocity, SlowestVelocity, NormalVelocity) / NormalVelocity;
            Turn(_defaultGateRotation, _raisedGateRotation, _greenLightOn, _defaultTimeToRaiseGate / pace);
            _isBlinking = true;
        }
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        Turn(_raisedGateRotation, _defaultGateRotation, _redLightOn, _defaultTimeToRaiseGate);
        // Without blinking, the lights keep their colours while the gate closes, and turn red in
        // OnRaiseGateDone.
        _isBlinking = false;
    }

    protected override void Update()
    {
        base.Update();
        _raiseGateTimer.Update();
    }

    protected override void OnDestroyed()
    {
        _raiseGateTimer.Stop();
        // Both copies are made together in Init, so the left one answers for both. They are null
        // if Init never ran.
        if (_leftLightMaterialCopy != null)
        {
            Destroy(_leftLightMaterialCopy);
            Destroy(_rightLightMaterialCopy!);
        }

        base.OnDestroyed();
    }

    private void Turn(Vector3 from, Vector3 to, Color color, float seconds)
    {
        (_startRotation, _targetRotation, _targetColor) = (from, to, color);
        _lightsBlinkingTimeElapsed = 0;
        _raiseGateTimer.Start(seconds);
    }

    private void OnRaiseGateUpdate()
    {
        _gateAnchor.LocalEulerAngles = Interpolation.Lerp(_startRotation, _targetRotation, _raiseGateTimer.Ratio);
        if (!_isBlinking)
        {
            return;
        }

        _lightsBlinkingTimeElapsed += Time.DeltaTime;
        if (_lightsBlinkingTimeElapsed >= BLINKING_SPEED)
        {
            // Restarting from 0 drops the surplus, so the rhythm follows the frames: at 0.15
            // seconds a frame, the lights swap on every second frame, after 0.3 seconds.
            _lightsBlinkingTimeElapsed = 0;
            ShowLights(_leftLightBlinking ? _redLightOn : _lightOff, _leftLightBlinking ? _lightOff : _redLightOn);
            _leftLightBlinking = !_leftLightBlinking;
        }
    }

    private void OnRaiseGateDone()
    {
        // Sets the exact target, whatever ratio the last update had, and ends the blinking pattern
        // with one colour on both lights.
        _gateAnchor.LocalEulerAngles = _targetRotation;
        ShowLights(_targetColor, _targetColor);
    }

    private void ShowLights(Color left, Color right) =>
        (_leftLightMaterialCopy!.Color, _rightLightMaterialCopy!.Color) = (left, right);
}
