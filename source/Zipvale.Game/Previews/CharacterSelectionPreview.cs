/*
 * Passes the base preview's loading and removal events to a track controller, which places and
 * moves the train. The empty overrides switch off the base's own turning and sliding steps, which
 * would otherwise act on the same train.
 */
namespace Zipvale.Game;

/// <summary>A preview whose train does not turn but rolls along a track.</summary>
public sealed class CharacterSelectionPreview : CharacterPreview
{
    internal CharacterPreviewTrackController _trackController = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        _trackController.Init();
        // Arriving trains stop at the base's RotationAnchor, replacing the controller's previous
        // anchor.
        _trackController.TrainAnchor = RotationAnchor;
    }

    protected override void OnTrainLoadingBegin() => _trackController.OnNewTrainLoadingBegin();

    protected override void OnTrainLoadingEnd()
    {
        base.OnTrainLoadingEnd();
        _trackController.SetTrainToAppearanceAnchor(ActiveTrain!);
    }

    protected override void RemoveTrain(TrainVisual? train) => _trackController.RemoveTrain(train, null);

    protected override void ResetRotationAnchor() { }

    protected override void SetCircleRadius() { }

    protected override void HandleRotation() { }

    protected override void HandleTrainSliding() { }
}
