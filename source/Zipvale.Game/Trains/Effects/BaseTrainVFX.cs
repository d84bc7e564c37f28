using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Base of the effects on a train, with their shared set-up and clean-up.</summary>
public abstract class BaseTrainVFX : Component
{
    protected TrainVisual? _trainVisual;

    /// <summary>Null when the train is not driven, as in menus.</summary>
    protected TrainController? _trainController;
    protected bool _isActive;
    protected bool _isPaused;

    public bool IsActive => _isActive;

    protected TrainBoostVFX? CurrentBoost => _trainVisual.OrNull()?.TrainVFXController?.CurrentBoostVFX;

    public virtual void Init(TrainVisual trainVisual, TrainController? trainController)
    {
        _trainVisual = trainVisual;
        _trainController = trainController;
    }

    /// <summary>Called when the train was placed on the track, for the first time or again.</summary>
    public virtual void InitPosition() { }

    public virtual void CleanUp()
    {
        _isActive = false;
        _trainVisual = null;
        _trainController = null;
    }

    public virtual void StartVFX(float duration) => _isActive = true;

    public virtual void StopVFX() => _isActive = false;

    public virtual void Reset()
    {
        _isActive = false;
        _isPaused = false;
    }

    public virtual void PauseVFX() => _isPaused = true;

    public virtual void ResumeVFX() => _isPaused = false;

    /// <summary>Returns an anchor of a car, or the car itself if it has no such anchor.</summary>
    protected static Transform AnchorOf(TrainVisual car, TrainVisual.eTrainVisualAnchors anchor) =>
        car.TrainVisualAnchorsDictionary[anchor].OrNull() ?? car.Transform;

    protected static Transform BodyOf(TrainVisual car) =>
        AnchorOf(car, TrainVisual.eTrainVisualAnchors.BODY_ANIMATION_ANCHOR);
}
