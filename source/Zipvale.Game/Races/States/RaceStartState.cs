/*
 * Begins the countdown and waits for it. OnBegin starts the track's music, hands OnCountdownDone
 * to the HUD, puts the trains into RACE_START and reports the start. Only the HUD's callback sets
 * IsDone, after switching the cameras to FREE and showing the pause button.
 */
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>The countdown, in which the engines are revved.</summary>
public class RaceStartState : RaceBaseState
{
    public override void OnBegin()
    {
        base.OnBegin();
        if (GameConstants.TRACK_MUSIC.TryGetValue(Status.TrackType, out var music))
        {
            Audio.PlayMusic(music, fadeIn: true, forcePlay: true);
        }

        Hud.StartRaceCountdown(OnCountdownDone);
        SetBothTrains(eTrainStateID.RACE_START);
        ReportStart();
    }

    private void ReportStart()
    {
        var run = GenericFunctions.GetGenericTelemetryData();
        // The tracker is also stored in RaceContext, which must not be null here, so it outlives
        // this method.
        var tracker = RaceContext!.RaceTelemetryTracker = new RaceTelemetryTracker();
        tracker.TriggerStart(
            run.GameMode,
            run.TrainPlayer1,
            run.TrainPlayer2,
            run.RivalTrain,
            run.Track,
            Status.RivalLevel.ToString()
        );
        // For two players, both trains go out as one value, such as "A,B".
        Telemetry.Race_Started(
            run.GameMode.ToString(),
            Status.IsTwoPlayers ? $"{run.TrainPlayer1},{run.TrainPlayer2}" : run.TrainPlayer1
        );
    }

    private void OnCountdownDone()
    {
        PlayOnBothCameras("FREE");
        Hud.SetPauseButtonPanel(true);
        Track.RaceGate?.EnableBannerVisuals();
        IsDone = true;
        FirstPlaySteps.Log(eTelemetryFtuxSteps.RACE_STARTED);
    }
}
