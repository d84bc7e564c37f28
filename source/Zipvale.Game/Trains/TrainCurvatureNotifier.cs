using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Raises an event when the sharpness of the bend around a train changes, except on weak devices.</summary>
public class TrainCurvatureNotifier : Component
{
    public enum eCurveType
    {
        NONE = 0,
        SLIGHT_CURVE = 1,
        MEDIUM_CURVE = 2,
        STEEP_CURVE = 3,
    }

    /// <summary>
    /// The kinds of bends. A kind applies when the dot product of the directions behind and ahead is below its value.
    /// </summary>
    private static readonly (float Dot, eCurveType Type)[] DOT_THRESHHOLD_TO_CURVE_MAP =
    [
        (0.9f, eCurveType.SLIGHT_CURVE),
        (0.75f, eCurveType.MEDIUM_CURVE),
        (0.5f, eCurveType.STEEP_CURVE),
    ];

    /// <summary>Distance at which the track's direction is sampled, behind and ahead.</summary>
    internal float _distanceForCurveCheck = 125;

    /// <summary>Interval between two checks, in seconds.</summary>
    internal float _timerUpdateFrequency = 0.2f;

    private readonly Timer _updateTimer = new(0) { IsHandlingPauseManager = true };
    private readonly CurveData _currentCurveData = new();
    private TrainController? _trainController;
    private bool _isEnabled;

    /// <summary>The same CurveData instance is reused for every event.</summary>
    public event Action<CurveData>? OnCurveStatusChanged;

    public static eCurveType GetCurrentCurveType(float dot)
    {
        var type = eCurveType.NONE;
        foreach (var (threshold, sharper) in DOT_THRESHHOLD_TO_CURVE_MAP)
        {
            if (dot >= threshold)
            {
                break;
            }

            type = sharper;
        }

        return type;
    }

    public void Init(TrainController trainController)
    {
        _trainController = trainController;
        _updateTimer.OnDone = OnTimerDone;
        _isEnabled =
            ApplicationServices.Instance.TierService.GetTierForFeature(TierService.eFeatureID.TRACK_CURVE_DETECTION)
            > TierService.eDeviceTier.LOW;
        Restart();
    }

    /// <summary>Restarts the checks; called after every placement.</summary>
    public void Restart()
    {
        if (_isEnabled)
        {
            _updateTimer.Start(_timerUpdateFrequency);
        }
    }

    public void Stop() => _updateTimer.Stop();

    public void Reset() => _currentCurveData.Reset();

    public void CleanUp()
    {
        _trainController = null;
        OnCurveStatusChanged = null;
        _updateTimer.Stop();
        _updateTimer.OnDone = null;
    }

    protected override void AfterFrameUpdate() => _updateTimer.Update();

    private void OnTimerDone()
    {
        if (_trainController != null && _trainController.Vehicle is ZVLVehicleBase vehicle)
        {
            Look(
                vehicle.GetBehindPosition(_distanceForCurveCheck),
                _trainController.Transform.Position,
                vehicle.GetAheadPosition(_distanceForCurveCheck)
            );
        }

        _updateTimer.Start(_timerUpdateFrequency);
    }

    private void Look(Vector3 behind, Vector3 here, Vector3 ahead)
    {
        // Near an end of the track one of the points is invalid: the last result is kept.
        if (VehicleBase.IsInvalid(behind) || VehicleBase.IsInvalid(ahead))
        {
            return;
        }

        var from = (here - behind).NormalizedOrZero();
        var to = (ahead - here).NormalizedOrZero();
        var isToTheLeft = from.Z * to.X - from.X * to.Z < 0;
        _currentCurveData.Angle = isToTheLeft ? -from.AngleTo(to) : from.AngleTo(to);
        var type = GetCurrentCurveType(Vector3.Dot(from, to));
        if (type != _currentCurveData.CurveType)
        {
            _currentCurveData.CurveType = type;
            OnCurveStatusChanged?.Invoke(_currentCurveData);
        }
    }

    /// <summary>A bend: its kind, and its angle in degrees, which is negative to the left.</summary>
    public sealed class CurveData
    {
        public eCurveType CurveType { get; internal set; }
        public float Angle { get; internal set; }

        public void Reset() => (CurveType, Angle) = (eCurveType.NONE, 0);
    }
}
