namespace Zipvale.Game;

/// <summary>
/// An effect that trains have in common, unlike a boost. <see cref="TrainVFXController"/> starts and stops it by type.
/// </summary>
public abstract class TrainVFX : BaseTrainVFX
{
    public virtual TrainVFXController.eTrainVFX Type => TrainVFXController.eTrainVFX.NONE;
}
