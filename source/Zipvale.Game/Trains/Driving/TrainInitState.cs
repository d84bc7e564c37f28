/*
 * Starts the idling sound of the engine when the state begins, unless it already plays for this
 * train, so that entering again does not stack a second loop.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The train stands on the start line; its engine begins to run.</summary>
public class TrainInitState : BasicTrainState
{
    public override void OnBegin()
    {
        base.OnBegin();
        var idle = GameConstants.TRAIN_IDLE_LOOPING_SFX;
        if (AudioManager3D.Instance.IsLooping3DSFXPlaying(idle.TagName, TrainMovementContext.SceneObject))
        {
            return;
        }

        // TrainRaceStartState stops this loop by the same tag and scene object, so both must match
        // there.
        AudioManager3D.Instance.Play3DLoopingSFXUnderTransform(
            TrainMovementContext.SceneObject,
            AudioManager3D.eSfxType.SFX,
            TrainMovementContext.Transform,
            AudioManager.FindSFX(idle.StartSFXName),
            AudioManager.FindSFX(idle.LoopingSFXName),
            AudioManager.FindSFX(idle.EndSFXName),
            idle.TagName,
            GameConstants.TRAIN_IDLE_AUDIO_SOURCE_DATA
        );
    }
}
