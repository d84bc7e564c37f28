using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Selection;

public class SelectionTests : GameTest
{
    [Fact]
    public void AModeDropsWhatWasChosenForAnother()
    {
        var status = Services.GameStatusService;
        status.GameMode = eGameModes.SINGLE_PLAYER;
        status.TrainData1 = status.TrainCollection.FindById(eTrainIDs.VOREN);
        status.TrainData2 = status.TrainCollection.FindById(eTrainIDs.PELDOR);
        status.TrackData = status.TrackCollection.FindByType(eTrackTypes.CHILLY_CASTLE);
        Assert.Equal(eTrainIDs.NONE, status.DefeatedTrain);
        status.TrainAwaitingPayoff = eTrainIDs.PELDOR;
        Assert.Equal(eTrainIDs.VOREN, status.DefeatedTrain);

        status.GameMode = eGameModes.SINGLE_PLAYER;
        Assert.Null(status.TrainData1);
        Assert.Null(status.TrackData);
    }

    [Fact]
    public void EachTrackComesTwiceAndTwoCanBeReversed()
    {
        var tracks = Services.GameStatusService.TrackCollection;
        Assert.Equal(8, tracks.Tracks.Count);
        Assert.Same(tracks.FindByIndex(0), tracks.FindByType(eTrackTypes.FUNNEL_TUNNEL));
        Assert.Null(tracks.FindByIndex(-1));
        Assert.Null(tracks.FindByIndex(8));
        Assert.Equal(
            ["ChillyCastle", "RoaringFalls"],
            tracks.Tracks.Where(static track => track.IsReversable).Select(static track => track.Name).Distinct()
        );
    }
}
