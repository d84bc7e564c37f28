using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>What a train looks like while it boosts. The speed lines come and go with it.</summary>
public abstract class TrainBoostVFX : BaseTrainVFX
{
    /// <summary>Where on the train an effect holds on.</summary>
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
}
