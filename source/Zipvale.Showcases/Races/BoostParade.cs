using Zipvale.Engine;
using Zipvale.Game;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

/// <summary>Lets the child's train boost every few seconds, each time with the next kind.</summary>
internal sealed class BoostParade : Component
{
    /// <summary>Seconds between two boosts, in which the effects of the previous one fade.</summary>
    private const float Rest = 1.2f;

    private static readonly eBoostTypes[] s_kinds = [.. TrainVFXController.BOOST_TO_TRAIN_VFX_TEMPLATE.Keys];

    private float _rested;
    private int _turn;

    private static TrainController? Child =>
        GameSceneServices.Instance.OrNull()?.RaceController.OrNull() is not { } race ? null
        : ApplicationServices.Instance.GameStatusService.TrainsOnTracksSwitched ? race.TrainControllerRight
        : race.TrainControllerLeft;

    protected override void Update()
    {
        if (
            Child.OrNull() is not { } train
            || train.TrainMovementContext.OrNull()?.CurrentTrainState.OrNull() is not TrainTapState
            || (_rested += Time.DeltaTime) < Rest
        )
        {
            return;
        }

        _rested = 0;
        var effects = train.TrainVisual!.TrainVFXController!;
        effects.OverrideBoostType = s_kinds[_turn++ % s_kinds.Length];
        effects.ResetBoostVFX();
        train.SetState(eTrainStateID.BOOST);
    }
}
