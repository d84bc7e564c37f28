/*
 * Fills in the game status as a player's choices would, shows the loading screen, and launches the
 * race once that screen reports that it is shown. Derived showcases change the race by overriding
 * the four properties, which Open reads. An override of Open should call the base, or no race
 * starts.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Showcases;

/// <summary>Makes the choices of the menus, and opens the real race as they do.</summary>
[SceneName("Showcase/Race", About = "a whole race against the computer")]
internal class RaceShowcase : GameShowcase
{
    protected virtual eGameModes Mode => eGameModes.SINGLE_PLAYER;
    protected virtual eTrackTypes Track => eTrackTypes.FUNNEL_TUNNEL;
    protected virtual bool IsReversed => false;
    protected virtual (eTrainIDs One, eTrainIDs Two) Trains => (eTrainIDs.VOREN, eTrainIDs.PELDOR);

    protected override void Open()
    {
        var run = ApplicationServices.Instance.GameStatusService;
        // The launch passes only a view key, so the race's choices must be in the status before
        // it.
        run.GameMode = Mode;
        (run.TrainData1, run.TrainData2) = (
            run.TrainCollection.FindById(Trains.One),
            run.TrainCollection.FindById(Trains.Two)
        );
        (run.TrackData, run.IsReversed) = (run.TrackCollection.FindByType(Track), IsReversed);
        (run.RivalLevel, run.CurrentMissionReward) = (1, 2);

        var versus = ApplicationServices.Instance.LoadingScreenService;
        // Subscribed before Show, so that an event raised during that call is not missed.
        versus.OnLoadingScreenShown += OpenRace;
        versus.Show();

        void OpenRace()
        {
            // Removes itself first; otherwise each later loading screen would launch the race
            // again.
            versus.OnLoadingScreenShown -= OpenRace;
            FlowManager.Instance.Launch(null, null, GameConstants.GAME_SCENE_VIEW_KEY, useLoading: false);
        }
    }
}

[SceneName("Showcase/RaceForTwo", About = "two children race on one screen")]
internal sealed class RaceForTwoShowcase : RaceShowcase
{
    protected override eGameModes Mode => eGameModes.TWO_PLAYERS;
}
