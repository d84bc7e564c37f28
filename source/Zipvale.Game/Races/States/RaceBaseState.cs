/*
 * Gives the phases of a race their ids, empty pause hooks and short ways to the services and
 * trains they work on. RaceContext runs the states and forwards pause and resume to the current
 * one.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>A phase of a race.</summary>
public abstract class RaceBaseState : State
{
    /// <summary>
    /// Copied into StateId by OnCreate, so it must be set before the state is created.
    /// </summary>
    [TypeSafeEnum(typeof(eRaceStateId))]
    internal string _raceStateId = "";

    [TypeSafeEnum(typeof(eRaceStateId))]
    internal string _nextRaceStateId = "";

    public virtual RaceContext? RaceContext => (CurrentContext as RaceContext).OrNull();

    /// <summary>
    /// These shortcuts look up their target on each use, so a state holds no stale reference. They
    /// need a loaded race scene.
    /// </summary>
    protected static GameSceneServices Services => GameSceneServices.Instance!;
    protected static RaceController Race => Services.RaceController;
    protected static GameUIService Hud => Services.GameUIService;
    protected static GameCamerasController Cameras => Services.GameCamerasController;
    protected static RaceUtilities Track => RaceUtilities.Instance!;
    protected static GameStatusService Status => ApplicationServices.Instance.GameStatusService;
    protected static AudioService Audio => ApplicationServices.Instance.AudioService;
    /// <summary>
    /// Valid from RaceController.AssignTrains until its CleanUp.
    /// </summary>
    protected static TrainController Left => Race.TrainControllerLeft!;
    protected static TrainController Right => Race.TrainControllerRight!;

    protected override void OnCreate()
    {
        base.OnCreate();
        (StateId, NextStateID) = (_raceStateId, _nextRaceStateId);
    }

    /// <summary>
    /// Empty, so that a phase overrides it only if it has something to stop.
    /// </summary>
    public virtual void Pause() { }

    public virtual void Resume() { }

    protected static void SetBothTrains(eTrainStateID state)
    {
        Left.SetState(state);
        Right.SetState(state);
    }

    /// <summary>
    /// Both trains must have their vehicles, by which the cameras are found.
    /// </summary>
    protected static void PlayOnBothCameras(string state)
    {
        Cameras.PlayAnimatorState(Left.Vehicle!, Animator.HashOf(state));
        Cameras.PlayAnimatorState(Right.Vehicle!, Animator.HashOf(state));
    }

    /// <summary>The division in which this train's view fills the screen.</summary>
    protected static ScreenDivisionController.eScreenDivisionType OnlyViewOf(TrainController train) =>
        train == Left
            ? ScreenDivisionController.eScreenDivisionType.CAMERA_LEFT_ONLY
            : ScreenDivisionController.eScreenDivisionType.CAMERA_RIGHT_ONLY;
}
