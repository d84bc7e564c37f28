using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Game.TrainCurvatureNotifier;
using static Zipvale.Game.TrainVisual;

namespace Zipvale.Game;

/// <summary>
/// Tilts a fast train in bends, and makes its outer wheels throw sparks. The component is attached to the body, and
/// changes only its roll: pitch and heading are left to boosts and stunts.
/// </summary>
public class TrainTiltVFX : TrainVFX
{
    private static readonly CurveTiltData DEFAULT_CURVE_TILT_DATA = new(eCurveType.NONE, 0, 0, 0);

    private static readonly TrainTiltData SMALL_TRAIN_TILT_DATA = new(
        new CurveTiltData(eCurveType.SLIGHT_CURVE, 10, 4, 6),
        new CurveTiltData(eCurveType.MEDIUM_CURVE, 20, 4, 6),
        new CurveTiltData(eCurveType.STEEP_CURVE, 30, 4, 6)
    );

    private static readonly TrainTiltData LONG_TRAIN_TILT_DATA = new(
        new CurveTiltData(eCurveType.STEEP_CURVE, 10, 4, 6)
    );

    private static readonly Dictionary<eTrainSize, TrainTiltData> TRAIN_SIZE_TO_TILT_DATA = new()
    {
        [eTrainSize.SMALL] = SMALL_TRAIN_TILT_DATA,
        [eTrainSize.MEDIUM] = SMALL_TRAIN_TILT_DATA,
        [eTrainSize.LONG] = LONG_TRAIN_TILT_DATA,
    };

    /// <summary>The fastest turn of the body, in degrees a second.</summary>
    internal float _timeToReachTiltTarget = 50;

    /// <summary>
    /// A body that leans by more than this angle, in degrees, is turned back to level, unless only its own tilt makes it
    /// lean so far.
    /// </summary>
    internal float _validWorldRotationBounds = 15;
    internal ParticleEmitter? _leftWheelGrindingSparks;
    internal ParticleEmitter? _rightWheelGrindingSparks;

    private eCurveType _currentCurve;
    private bool _tiltingEnabled;
    private float _curveSign = 1;

    public override TrainVFXController.eTrainVFX Type => TrainVFXController.eTrainVFX.TILT;

    /// <summary>Whether the train tilts. The setter also switches the sparks.</summary>
    public bool TiltingEnabled
    {
        get => _tiltingEnabled;
        private set
        {
            _tiltingEnabled = value;
            SetGrindingSparks(value);
        }
    }

    private float Velocity => _trainController != null ? _trainController.CurrentVelocity : 0;

    private CurveTiltData? CurrentData =>
        _trainVisual != null
            ? TRAIN_SIZE_TO_TILT_DATA.GetValueOrDefault(_trainVisual.TrainSize)?.GetCurveTiltData(_currentCurve)
            : null;

    protected override void Update()
    {
        // Without a driver, other code controls the body, such as a menu's preview.
        if (_trainVisual == null || _trainController == null || _isPaused || CurrentData is not { } data)
        {
            return;
        }

        if (Velocity <= data.MinVelocityForTilt)
        {
            SetGrindingSparks(false);
        }

        var body = BodyOf(_trainVisual);
        var roll = 0f;
        if (_tiltingEnabled && (IsUpright(body) || IsUpright(body.Parent!)))
        {
            roll =
                _curveSign
                * data.MaxTiltDegree
                * Interpolation.InverseLerp(data.MinVelocityForTilt, data.MaxVelocityForTilt, Velocity);
        }

        var target = Rotations.FromEuler(Transform.LocalEulerAngles with { Z = roll });
        body.LocalRotation = Rotations.Towards(body.LocalRotation, target, _timeToReachTiltTarget * Time.DeltaTime);
    }

    public override void StartVFX(float duration)
    {
        base.StartVFX(duration);
        Unsubscribe();
        if (_trainController != null)
        {
            _trainController.TrainCurvatureNotifier?.OnCurveStatusChanged += OnCurveStatusChanged;
            _trainVisual.OrNull()?.TrainVFXController?.OnBoostVfxStarted += OnBoostStarted;
        }
    }

    public override void StopVFX()
    {
        base.StopVFX();
        Unsubscribe();
        (TiltingEnabled, _currentCurve) = (false, eCurveType.NONE);
    }

    public override void Reset()
    {
        base.Reset();
        (TiltingEnabled, _currentCurve) = (false, eCurveType.NONE);
        if (_trainVisual != null)
        {
            BodyOf(_trainVisual).LocalRotation = Quaternion.Identity;
        }
    }

    public override void CleanUp()
    {
        Unsubscribe();
        base.CleanUp();
        _leftWheelGrindingSparks.OrNull()?.Clear();
        _rightWheelGrindingSparks.OrNull()?.Clear();
    }

    internal void OnCurveStatusChanged(CurveData curveData)
    {
        _currentCurve = curveData.CurveType;
        _curveSign = curveData.Angle >= 0 ? 1 : -1;
        TiltingEnabled =
            _currentCurve != eCurveType.NONE
            && CurrentBoost.OrNull() is not { IsActive: true, OverrideTiltInCurves: true };
    }

    private void OnBoostStarted(TrainBoostVFX boostVFX)
    {
        if (_tiltingEnabled && boostVFX.OverrideTiltInCurves)
        {
            TiltingEnabled = false;
        }
    }

    private void SetGrindingSparks(bool playParticles)
    {
        if (playParticles && Velocity > CurrentData?.MinVelocityForTilt)
        {
            (_curveSign < 0 ? _rightWheelGrindingSparks : _leftWheelGrindingSparks).OrNull()?.Play();
        }
        else
        {
            _leftWheelGrindingSparks.OrNull()?.StopEmitting();
            _rightWheelGrindingSparks.OrNull()?.StopEmitting();
        }
    }

    private bool IsUpright(Transform part) => part.Up.AngleTo(Vector3.UnitY) <= _validWorldRotationBounds;

    private void Unsubscribe()
    {
        _trainController.OrNull()?.TrainCurvatureNotifier?.OnCurveStatusChanged -= OnCurveStatusChanged;
        _trainVisual.OrNull()?.TrainVFXController?.OnBoostVfxStarted -= OnBoostStarted;
    }

    /// <summary>How far a train tips in a kind of bend: not at all up to the lower velocity, fully from the higher one.</summary>
    private sealed record CurveTiltData(
        eCurveType CurveType,
        float MaxTiltDegree,
        float MinVelocityForTilt,
        float MaxVelocityForTilt
    );

    private sealed class TrainTiltData(params CurveTiltData[] curves)
    {
        private readonly Dictionary<eCurveType, CurveTiltData> _curves = curves.ToDictionary(static data =>
            data.CurveType
        );

        public CurveTiltData GetCurveTiltData(eCurveType curve) =>
            _curves.GetValueOrDefault(curve, DEFAULT_CURVE_TILT_DATA);
    }
}
