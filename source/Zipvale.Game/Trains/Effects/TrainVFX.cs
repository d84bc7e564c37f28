namespace Zipvale.Game;

/// <summary>An effect that every train has in some form, started and stopped by its kind.</summary>
public abstract class TrainVFX : BaseTrainVFX
{
    public virtual TrainVFXController.eTrainVFX Type => TrainVFXController.eTrainVFX.NONE;
}
