/*
 * Tests the services behind the selection screens without opening any screen: what the game status
 * keeps and drops, how tracks are listed and found, and how the remote configuration changes
 * trains, tracks and advertisements. Switch feeds a piece of JSON to the current configuration,
 * and the test then asks the services again. The configuration manager is a shared instance, so
 * the test that changes it also sets it back.
 */
using Zipvale.Engine;
using Zipvale.Framework;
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
        // No train counts as defeated until one awaits its payoff. With PELDOR waiting, the
        // defeated train is the other one, VOREN.
        Assert.Equal(eTrainIDs.NONE, status.DefeatedTrain);
        status.TrainAwaitingPayoff = eTrainIDs.PELDOR;
        Assert.Equal(eTrainIDs.VOREN, status.DefeatedTrain);

        // The mode is the same as before, yet setting it again still clears the train and the
        // track.
        status.GameMode = eGameModes.SINGLE_PLAYER;
        Assert.Null(status.TrainData1);
        Assert.Null(status.TrackData);
    }

    [Fact]
    public void EachTrackComesTwiceAndTwoCanBeReversed()
    {
        var tracks = Services.GameStatusService.TrackCollection;
        var count = 2 * GameConstants.TRACK_IDS_TO_SCENE_NAME.Count;
        Assert.Equal(count, tracks.Tracks.Count);
        // Of the two entries of a type, the search by type returns the first. Indexes just outside
        // the list, -1 and the count itself, give null instead of an exception.
        Assert.Same(tracks.FindByIndex(0), tracks.FindByType(eTrackTypes.FUNNEL_TUNNEL));
        Assert.Null(tracks.FindByIndex(-1));
        Assert.Null(tracks.FindByIndex(count));
        Assert.Equal(
            ["ChillyCastle", "RoaringFalls"],
            tracks.Tracks.Where(static track => track.IsReversable).Select(static track => track.Name).Distinct()
        );
    }

    [Fact]
    public void SwitchesFromAfarCountAtOnce()
    {
        var trains = Services.GameStatusService.TrainCollection;
        var usualCount = trains.Trains.Count;
        var status = Services.GameStatusService;
        // Chosen before the switch is thrown. While reversed tracks are off this reads false, and
        // it reads true again once they are back, so the choice is hidden and not lost.
        status.IsReversed = true;
        try
        {
            Switch("""{"ShowHaldo": true, "EnableReversedTracks": false, "RemoveAdvertisementOnAgeGateFail": true}""");
            // HALDO is added behind the usual trains, so the old count is its index.
            Assert.Equal(eTrainIDs.HALDO, trains.FindByIndex(usualCount)!.TrainID);
            Assert.Contains(
                eTrainIDs.HALDO,
                Services.RivalDataService.RivalDataAsset.GetPoolOfRivals(eTrainIDs.VOREN, 7)
            );
            Assert.False(status.IsReversed);
            Assert.False(ZipvaleInitializer.CanShowAdvertisements());
            // Passing the age gate allows advertisements even while the switch that removes them
            // is on.
            Preferences.SetInt("PASSED_ADVERTISEMENT_AGEGATE", 1);
            Assert.True(ZipvaleInitializer.CanShowAdvertisements());

            // Names one switch. Reversed tracks, turned off by the call before, return because
            // this JSON leaves them out.
            Switch("""{"ShowHaldo": true}""");
            Assert.Equal(usualCount + 1, trains.Trains.Count);
            Assert.True(status.IsReversed);
        }
        finally
        {
            // Runs even if a check fails, so that HALDO does not stay in the list for other tests.
            Switch("""{"ShowHaldo": false}""");
        }

        Assert.Equal(usualCount, trains.Trains.Count);
        Assert.Null(trains.FindById(eTrainIDs.HALDO));
        Assert.True(ZipvaleInitializer.CanShowAdvertisements());
    }

    private static void Switch(string json)
    {
        ConfigurationManager.Instance.Initialize();
        var file = DataAsset.Create<JsonFile>();
        file.ParseFromString(json);
        ConfigurationManager.Instance.CurrentConfiguration!.Reload(file);
    }
}
