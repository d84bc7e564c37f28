using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>What a train looks like while it boosts. The speed lines start and stop with it.</summary>
public abstract class TrainBoostVFX : BaseTrainVFX
{
    /// <summary>The place on the train to which an effect is attached.</summary>
    public enum eBoostAnchor
    {
        DEFAULT = 0,
        FIRE_BOOST_LEFT_WHEEL = 1,
        FIRE_BOOST_RIGHT_WHEEL = 2,
    }

    /// <summary>The train does not lean in bends while this plays.</summary>
    internal bool _overrideTiltInCurves;
    internal bool _playSpeedLines = true;
    internal bool _overrideSpeedLinesGradient;
    internal Gradient _boostSpeedLinesGradient = new();

    public virtual GameEnums.eBoostTypes BoostType => GameEnums.eBoostTypes.NONE;
    public bool OverrideTiltInCurves => _overrideTiltInCurves;
    public bool OverrideSpeedLinesGradient => _overrideSpeedLinesGradient;
    public Gradient BoostSpeedLinesGradient => _boostSpeedLinesGradient;

    private TrainVFXController? SpeedLines =>
        _playSpeedLines && _trainVisual != null ? _trainVisual.TrainVFXController.OrNull() : null;

    public override void StartVFX(float duration)
    {
        base.StartVFX(duration);
        SpeedLines?.PlayTrainVFX(TrainVFXController.eTrainVFX.SPEED_LINES, duration);
    }

    public override void StopVFX()
    {
        base.StopVFX();
        SpeedLines?.CancelTrainVFX(TrainVFXController.eTrainVFX.SPEED_LINES);
    }

    /// <summary>For boosts that move the train's body, which a stunt needs for itself.</summary>
    public virtual void CancelStuntAnimation() { }

    /// <summary>One that is replaced by another kind must not leave its handlers and tweens behind.</summary>
    protected override void OnDestroyed() => CleanUp();

    /// <summary>The anchor for this kind of boost on a car; the car itself where it has none.</summary>
    protected Transform BoostAnchorOf(TrainVisual car, eBoostAnchor anchor = eBoostAnchor.DEFAULT) =>
        car.BoostAnchorsDictionary[BoostType][anchor].OrNull() ?? car.Transform;

    /// <summary>How long the train's boosts last, if it is driven and can boost.</summary>
    protected float BoostDurationOr(float fallback) =>
        _trainController.OrNull()?.TrainMovementContext.OrNull()?.GetState(eTrainStateID.BOOST).OrNull()
            is TrainBoostState boost
            ? boost.BoostDuration
            : fallback;
}
