using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// The base of the effects that show a train's boost. By default, the speed lines start and stop with them.
/// </summary>
public abstract class TrainBoostVFX : BaseTrainVFX
{
    /// <summary>The place on the train to which an effect is attached.</summary>
    public enum eBoostAnchor
    {
        DEFAULT = 0,
        FIRE_BOOST_LEFT_WHEEL = 1,
        FIRE_BOOST_RIGHT_WHEEL = 2,
    }

    /// <summary>Whether the train stops leaning in bends while this plays.</summary>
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

    /// <summary>Called before a stunt. Boosts that move the train's body must stop moving it.</summary>
    public virtual void CancelStuntAnimation() { }

    /// <summary>
    /// Cleans up, so that a boost that is replaced by another kind leaves no handlers or tweens behind.
    /// </summary>
    protected override void OnDestroyed() => CleanUp();

    /// <summary>Returns a car's anchor for this kind of boost, or the car itself if it has no such anchor.</summary>
    protected Transform BoostAnchorOf(TrainVisual car, eBoostAnchor anchor = eBoostAnchor.DEFAULT) =>
        car.BoostAnchorsDictionary.GetValueOrDefault(BoostType)?.GetValueOrDefault(anchor).OrNull() ?? car.Transform;

    /// <summary>Returns the duration of the train's boosts, or the fallback if the train cannot boost.</summary>
    protected float BoostDurationOr(float fallback) =>
        _trainController.OrNull()?.TrainMovementContext.OrNull()?.GetState(eTrainStateID.BOOST).OrNull()
            is TrainBoostState boost
            ? boost.BoostDuration
            : fallback;
}
