using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// Slides a camera along its dolly path in step with the train, between two events on one track path. Kept for other
/// games.
/// </summary>
public class ManualDollyCameraTrackAttachedComponent : CameraTrackAttachedEventComponent
{
    internal VirtualCamera _virtualCamera = null!;

    /// <summary>In seconds. The camera must not jump back while it is still visible in the next blend.</summary>
    internal float _delayToResetCameraPosition = 0.5f;

    private readonly Timer _resetCameraDelayTimer = new(0) { IsHandlingPauseManager = true };
    private TrackedDolly? _trackedDolly;

    /// <summary>The vehicle that is between the two events, or null.</summary>
    private VehicleBase? _vehicleBase;
    private float _startTrackPathRatio;
    private float _endTrackPathRatio;

    public override void Init(TrackAttachedEvent trackAttachedEvent)
    {
        base.Init(trackAttachedEvent);
        _trackedDolly = _virtualCamera.GetComponent<TrackedDolly>();
        _startTrackPathRatio = trackAttachedEvent.RatioOnPath;
        _endTrackPathRatio = trackAttachedEvent.EndTrackAttachedEvent!.RatioOnPath;
        _resetCameraDelayTimer.OnDone = ResetCameraPosition;
        _vehicleBase = null;
        ResetCameraPosition();
    }

    protected override void Update()
    {
        if (_trackedDolly != null && _vehicleBase != null && _vehicleBase.CurrentTrackPath is { } path)
        {
            _trackedDolly.PathPosition =
                GetDollyCameraRatio(_vehicleBase.CurrentDistance / path.Length) * _trackedDolly.Path!.Length;
        }

        _resetCameraDelayTimer.Update();
    }

    public override void Trigger(VehicleBase vehicleBase)
    {
        base.Trigger(vehicleBase);
        _vehicleBase = vehicleBase;
    }

    public override void OnEndTrackAttachedEventTriggered(
        TrackAttachedEvent trackAttachedEvent,
        VehicleBase vehicleBase
    )
    {
        base.OnEndTrackAttachedEventTriggered(trackAttachedEvent, vehicleBase);
        _vehicleBase = null;
        _resetCameraDelayTimer.Start(_delayToResetCameraPosition);
    }

    /// <summary>
    /// Returns 0 at the start event and 1 at the end event. For a vehicle that travels against the path's direction,
    /// <paramref name="vehicleRatioOnTrack"/> counts from the path's end.
    /// </summary>
    public float GetDollyCameraRatio(float vehicleRatioOnTrack)
    {
        var (start, end) =
            _startTrackPathRatio < _endTrackPathRatio
                ? (_startTrackPathRatio, _endTrackPathRatio)
                : (1 - _startTrackPathRatio, 1 - _endTrackPathRatio);
        return (vehicleRatioOnTrack - start) / (end - start);
    }

    public void ResetCameraPosition() => _trackedDolly.OrNull()?.PathPosition = 0;
}
