using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;
using static Zipvale.Game.TelemetryCustomUserPropertiesHandler;

namespace Zipvale.Game.Tests.Analytics;

public class TelemetryTests : GameTest
{
    private readonly TelemetryListener _listener = TelemetryListener.Begin();

    [Fact]
    public void EventsNameTheirParametersAsTheReportsDo()
    {
        Telemetry.FTUX_Solo_Started();
        Telemetry.Close_race("a", "b", "c", "d", "e", "f", "g", "h", "i", "j", "k", "l", "m", "n", "o", "p");
        Assert.Equal("True", _listener.Events["FTUX.Solo.Started"]["custom"]);
        var close = _listener.Events["close_race"];
        Assert.Equal(17, close.Count);
        Assert.Equal("n", close["exit_reason_"]);
        Assert.Equal("g", close["ai_opponent_tier"]);
        Assert.Equal("True", close["custom"]);
    }

    [Fact]
    public void ProgressIsSavedUnderTheReportsKeysAndSent()
    {
        ResetAllCustomUserProperties();
        Assert.StartsWith("VOREN;PELDOR;DUMLO;", _listener.Properties["LIST_COOPER_GOLD_TIER"]);
        Assert.Contains("OLKA;HALDO;", _listener.Properties["LIST_COOPER_GOLD_TIER"]);
        Assert.Equal(
            $"{GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Count}",
            _listener.Properties["TOTAL_COOPER_GOLD_TIER"]
        );
        Assert.Equal("1", _listener.Properties["TOTAL_TRAINS_UNLOCKED"]);
        Assert.Equal("None", GetStringPropertyValue(eCustomUserProperties.LIST_TRAINS_HALO_TIER));

        IncrementProperty(eCustomUserProperties.TOTAL_COGS_WON, 3);
        IncrementProperty(eCustomUserProperties.TOTAL_COGS_WON, -1);
        IncrementProperty(eCustomUserProperties.NONE, 1);
        SetPropertyValue(eCustomUserProperties.LIST_TRAINS_GOLD_TIER, "");
        Assert.Equal(2, GetIntPropertyValue(eCustomUserProperties.TOTAL_COGS_WON));
        Assert.Equal("2", _listener.Properties["TOTAL_COGS_WON"]);
        Assert.Equal("None", _listener.Properties["LIST_TRAINS_GOLD_TIER"]);
        Assert.Equal(-1, GetIntPropertyValue(eCustomUserProperties.NONE));
    }

    [Theory]
    [InlineData(eGameModes.SINGLE_PLAYER, "", "PELDOR")]
    [InlineData(eGameModes.TWO_PLAYERS, "PELDOR", "")]
    public void TheRecordOfARaceKeepsToItsMode(eGameModes mode, string train2, string rival)
    {
        var status = Services.GameStatusService;
        status.GameMode = mode;
        status.TrainData1 = status.TrainCollection.FindById(eTrainIDs.VOREN);
        status.TrainData2 = status.TrainCollection.FindById(eTrainIDs.PELDOR);
        Assert.Equal(
            new GenericFunctions.ZVLTelemetryData(mode, "VOREN", train2, rival, ""),
            GenericFunctions.GetGenericTelemetryData()
        );
    }

    /// <summary>Each case is the end of a single-player race, followed by the expected values of its report.</summary>
    [Theory]
    [InlineData(0, 0, "restart", "none", "exit_pause", "none", "none", "none")]
    [InlineData(1, 4, "GO_TO_CARD_EVOLUTION", "True", "win", "none", "levelup", "true")]
    [InlineData(1, 2, "GO_TO_CARD_EVOLUTION", "True", "win", "none", "woncogs", "false")]
    [InlineData(2, 0, "GO_TO_MISSION_SELECTION", "False", "loss", "back_to_map", "none", "none")]
    [InlineData(2, 0, "restart", "False", "loss", "restart", "none", "none")]
    public void ARaceReportsHowItEnded(
        int winner,
        int piecesOnWheel,
        string nextScene,
        string won,
        string reason,
        string reasonLost,
        string reasonWon,
        string cogComplete
    )
    {
        var status = Services.GameStatusService;
        status.GameMode = eGameModes.SINGLE_PLAYER;
        status.TrainData1 = status.TrainCollection.FindById(eTrainIDs.VOREN);
        status.TrainData2 = status.TrainCollection.FindById(eTrainIDs.PELDOR);
        status.CurrentMissionReward = 2;
        var data = Services.CharactersService.CharacterDatas.GetData(eTrainIDs.VOREN)!;
        (data.CogWheelProgression, data.CogPiecesCollected) = (piecesOnWheel, 6 + piecesOnWheel);
        var race = new SceneObject("Race").AddComponent<RaceController>();
        race.AddComponent<GameSceneServices>(services => services._raceController = race);

        var tracker = new RaceTelemetryTracker { TriggeredPause = 1 };
        tracker.TriggerStart(status.GameMode, "VOREN", "", "PELDOR", "FUNNEL_TUNNEL", "1");
        Assert.Equal("peldor", _listener.Events["start_race"]["character_2_selected"]);
        Frame();
        for (var i = 0; i < 25; i++)
        {
            tracker.Update();
        }

        race.Winner = winner == 0 ? null : Train(isHuman: winner == 1);
        race.TrySaveProgression();
        tracker.TriggerEndRace(nextScene);
        var close = _listener.Events["close_race"];
        Assert.Equal(
            ("SINGLE_PLAYER", "2", "1", won, reason, reasonLost, reasonWon, cogComplete),
            (
                close["type_race"],
                close["duration"],
                close["pause_menu_interacted"],
                close["race_won"],
                close["exit_reason_"],
                close["exit_reason_lost"],
                close["exit_reason_win"],
                close["cog_complete"]
            )
        );
    }

    private static TrainController Train(bool isHuman) =>
        new SceneObject("Train").AddComponent<TrainController>(train =>
            (train.IsHuman, train.TrainId) = (isHuman, eTrainIDs.VOREN)
        );
}
