using System.Globalization;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>Collects the analytics data of a race: the trains, the track and the result.</summary>
public sealed class RaceTelemetryTracker
{
    private const string None = "none";

    /// <summary>Measures the duration of the race, up to 9999 seconds.</summary>
    private readonly Timer _durationTimer = new(9999) { IsHandlingPauseManager = true };

    private eGameModes _gameMode;
    private string _entry = "";
    private string _train1 = "";
    private string _train2 = "";
    private string _rival = "";
    private string _trackName = "";
    private string _rivalLevel = "";
    private string _train1Evolution = "";
    private string _train2Evolution = "";

    /// <summary>How often the race was paused.</summary>
    public int TriggeredPause { get; set; }

    private bool IsForTwo => _gameMode == eGameModes.TWO_PLAYERS;

    public void TriggerStart(
        eGameModes gameMode,
        string trainPlayer1,
        string trainPlayer2,
        string rival,
        string trackName,
        string rivalLevel
    )
    {
        var status = ApplicationServices.Instance.GameStatusService;
        _gameMode = gameMode;
        _entry = GameSceneServices.Instance!.RaceController.IsRaceRestarted ? "restart_race" : "main_menu";
        _train1 = trainPlayer1.ToLowerInvariant();
        _train2 = trainPlayer2.ToLowerInvariant();
        _rival = rival.ToLowerInvariant();
        _trackName = trackName.ToLowerInvariant();
        _rivalLevel = rivalLevel.ToLowerInvariant();
        _train1Evolution = EvolutionOf(status.TrainData1);
        _train2Evolution = EvolutionOf(status.TrainData2);
        Telemetry.Start_race(
            gameMode.ToString().ToLowerInvariant(),
            _entry,
            _train1,
            IsForTwo ? _train2 : _rival,
            _trackName,
            _train1Evolution,
            _train2Evolution,
            IsForTwo ? None : _rivalLevel
        );
        _durationTimer.Start();
    }

    /// <param name="nextScene">"restart", or the action that opens the next screen.</param>
    public void TriggerEndRace(string nextScene)
    {
        var winner = GameSceneServices.Instance!.RaceController.Winner;
        if (IsForTwo)
        {
            Close(winner == null ? "false" : "true", winner == null ? "pause" : "won");
        }
        else if (winner == null)
        {
            Close(None, "exit_pause");
        }
        else if (winner.IsHuman)
        {
            var isCogComplete = IsCogComplete(winner.TrainId, out var isLevelUp);
            Close(
                "True",
                "win",
                reasonWon: isLevelUp ? "levelup" : "woncogs",
                cogComplete: isCogComplete ? "true" : "false",
                levelUp: isLevelUp ? "true" : "false"
            );
        }
        else
        {
            Close("False", "loss", reasonLost: ReasonLost(nextScene));
        }
    }

    public void Update() => _durationTimer.Update();

    private static string ReasonLost(string nextScene) =>
        nextScene switch
        {
            GameConstants.GO_TO_MISSION_SELECTION => "back_to_map",
            GameConstants.GO_TO_PLAYER_SELECTION => "choose_other_character",
            _ => nextScene.ToLowerInvariant(),
        };

    /// <summary>
    /// Returns whether the cog pieces of this win complete the wheel, and whether the card then changes its look. If
    /// the race has already saved the pieces, they do not complete the wheel.
    /// </summary>
    private static bool IsCogComplete(eTrainIDs train, out bool isLevelUp)
    {
        var services = ApplicationServices.Instance;
        var data = services.CharactersService.CharacterDatas.GetData(train)!;
        var reward = services.GameStatusService.CurrentMissionReward;
        var isComplete = !CogPayoff.WasCogProgressionSavedOnRaceWon && data.CogWheelProgression + reward > 5;
        isLevelUp =
            isComplete
            && CharactersService.GetCharacterEvolution(data.CogPiecesCollected + reward)
                != data.GetCurrentCharacterEvolution();
        return isComplete;
    }

    private static string EvolutionOf(ZVLTrainDataItem? train) =>
        train is null
            ? ""
            : ApplicationServices
                .Instance.CharactersService.CharacterDatas.GetData(train.TrainID)!
                .GetCurrentCharacterEvolution()
                .ToString()
                .ToLowerInvariant();

    private void Close(
        string raceWon,
        string reason,
        string reasonLost = None,
        string reasonWon = None,
        string cogComplete = None,
        string levelUp = None
    ) =>
        Telemetry.Close_race(
            _gameMode.ToString(),
            _entry,
            _train1,
            IsForTwo ? _train2 : _rival,
            _trackName,
            _train1Evolution,
            IsForTwo ? None : _rivalLevel,
            _train2Evolution,
            ((int)_durationTimer.TimeSpent).ToString(CultureInfo.InvariantCulture),
            TriggeredPause.ToString(CultureInfo.InvariantCulture),
            raceWon,
            reasonLost,
            reasonWon,
            reason,
            cogComplete,
            levelUp
        );
}
