/*
 * Checks the loading screen that shows two trains, and the laser on it. One test calls Show twice
 * in quick succession, the other copies a laser that is already running and compares where both
 * start.
 */
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Races;

public sealed class VersusScreenTests : GameTest
{
    [Fact]
    public void ASecondPairOfTrainsReplacesTheFirst()
    {
        var (status, screen) = (Services.GameStatusService, Services.LoadingScreenService);
        var timesShown = 0;
        screen.OnLoadingScreenShown += () => timesShown++;
        status.GameMode = GameEnums.eGameModes.TWO_PLAYERS;
        status.TrainData1 = status.TrainCollection.FindByIndex(0);
        foreach (var second in (int[])[1, 2])
        {
            status.TrainData2 = status.TrainCollection.FindByIndex(second);
            // Show runs again only three frames later, so the event must fire once for both calls,
            // and only the trains at index 0 and 2 may remain.
            screen.Show();
            Frames(3);
        }

        Frames(60);
        var trains = screen.SceneObject.GetComponentsInChildren<TrainVisual>().Select(static train => train.TrainID);
        Assert.Equal([status.TrainData1!.TrainID, status.TrainData2!.TrainID], trains);
        Assert.Equal(1, timesShown);
    }

    [Fact]
    public void TheBeamOfACopyAlsoStartsBesideTheScreen()
    {
        var laser = SceneObject.Copy(Resources.Require<ZVLLoadingScreen>(LoadingScreenService.LOADING_SCREEN))._laser;
        laser.Init();
        var start = laser._particleContainer.LocalPosition;
        laser.StartLaser();
        Frames(3);

        // The copy is taken while the laser runs, so a particle container that has already moved
        // must not become its start.
        var copy = SceneObject.Copy(laser);
        copy.Init();
        laser.Init();
        Frames(3);
        Assert.Equal((start, start), (laser._particleContainer.LocalPosition, copy._particleContainer.LocalPosition));
    }
}
