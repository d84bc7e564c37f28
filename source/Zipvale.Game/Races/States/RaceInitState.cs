/*
 * Switches to the left view and puts both trains into INIT, then ties each to its own lane and
 * that lane's start event, all within OnBegin, which ends by setting IsDone.
 */
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Puts the trains on the start lines of their lanes.</summary>
public class RaceInitState : RaceBaseState
{
    public override void OnBegin()
    {
        base.OnBegin();
        Cameras.ScreenDivisionController.SetScreenDivisionType(OnlyViewOf(Left), 0, false);
        SetBothTrains(eTrainStateID.INIT);
        Place(Left, Track.GetRaceLane(0)!, RaceLane.eTrackSide.LEFT);
        Place(Right, Track.GetRaceLane(1)!, RaceLane.eTrackSide.RIGHT);
        SaveManager.Instance.Save(GameConstants.SavingManagerRelated.LAST_SOLO_MISSION_FAILED_VO_PLAYED_KEY, false);
        IsDone = true;
    }

    private static void Place(TrainController train, RaceLane lane, RaceLane.eTrackSide side)
    {
        lane.TrackSide = side;
        train.RaceLane = lane;
        // The lane must already have a start event attached to a track path, since neither null is
        // checked here.
        var line = lane.StartEventComponent!.TrackAttachedEvent!;
        train.InitPosition(line.TrackPath!, line.Transform);
        train._totalDistance = 0;
    }
}
