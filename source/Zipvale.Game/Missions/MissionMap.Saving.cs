using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>Saves and restores a train's map between visits. The keys are appended to the train's name.</summary>
public sealed partial class MissionMap
{
    /// <summary>Written when a win is saved, and removed here once the win has been shown.</summary>
    public const string RecentlyDefeatedTrackKey = "_RecentlyDefeatedTrack";

    /// <summary>Written when a cog has earned the card a new look, and removed once the child has seen it.</summary>
    public const string UnseenEvolutionKey = "_UnseenEvolution";

    private const string RivalLevelKey = "_MissionRivalLevel";
    private const string RivalKey = "_MissionRivalID";
    private const string TrackKey = "_MissionTrack";
    private const string DefeatedRivalsKey = "_DefeatedRivalsID";
    private const string RacesWonKey = "UI_DEFEATED_RIVALS";
    private const string RacesRequiredKey = "UI_TOTAL_RIVALS";
    private const string TrackPlayedKey = "_TRACK_PlAYED";
    private const string ValidatedKey = "UPDATE_PROGRESSION_VALIDATED";

    /// <summary>This key is shared by all trains.</summary>
    internal const string FtuxCompletedKey = "MISSION_FTUX_COMPLETED";

    private const int Missing = int.MinValue;

    public bool IsMapSaved => SaveManager.Instance.ContainsKey(KeyOf(RivalLevelKey));

    /// <summary>The size of the largest possible wave: a pool may hold every train.</summary>
    private static int MostRivalsOfAWave => GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Count;

    public static string GetFormattedSaveKey(eTrainIDs id, string key) =>
        GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[id] + key;

    public static string GetFormattedSaveKey(eTrainIDs id, string key, int index) =>
        $"{GetFormattedSaveKey(id, key)}_{index}";

    public static string GetFormattedSaveKey(eTrainIDs id, string key, string suffix) =>
        $"{GetFormattedSaveKey(id, key)}_{suffix}";

    /// <summary>Deletes the saved maps of all trains.</summary>
    public static void ResetAllProgression()
    {
        foreach (var train in GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.Keys)
        {
            ForgetWave(train);
            SaveManager.Instance.Remove(GetFormattedSaveKey(train, UnseenEvolutionKey));
            SaveManager.Instance.Remove(GetFormattedSaveKey(train, RivalLevelKey));
            SaveManager.Instance.Remove(GetFormattedSaveKey(train, RacesWonKey));
            SaveManager.Instance.Remove(GetFormattedSaveKey(train, RacesRequiredKey));
        }
    }

    /// <summary>Makes the next visit rebuild the train's map from its cog pieces alone.</summary>
    public static void RebuildOnNextVisit(eTrainIDs train)
    {
        SaveManager.Instance.Remove(GetFormattedSaveKey(train, RivalLevelKey));
        SaveManager.Instance.Remove(GetFormattedSaveKey(train, ValidatedKey, Application.Version));
    }

    private void LoadProgress()
    {
        var saves = SaveManager.Instance;
        var savedLevel = saves.Load(KeyOf(RivalLevelKey), 0);
        _rivalLevel = savedLevel is >= 1 and <= TopRivalLevel ? savedLevel : EarnedRivalLevel;
        _rivalPool = GetRivalPool();
        var validated = GetFormattedSaveKey(_playerTrainId, ValidatedKey, Application.Version);
        if (!saves.ContainsKey(validated))
        {
            ValidateProgression();
            saves.Save(validated, true);
        }

        _lastDefeatedTrack = (eTrackTypes)saves.Load(KeyOf(RecentlyDefeatedTrackKey), (int)eTrackTypes.NONE);
        _defeatedRivals.Clear();
        for (var i = 0; i < _rivalPool.Count; i++)
        {
            if (LoadTrain(DefeatedRivalsKey, i) is { } rival)
            {
                _defeatedRivals.Add(rival);
            }
        }
    }

    /// <summary>
    /// Rebuilds the wave from the saved rival level and the cog pieces. Needed once after each update of the game,
    /// which may have changed the pools of rivals.
    /// </summary>
    private void ValidateProgression()
    {
        ForgetWave(_playerTrainId);
        var pieces = _characterData.CogPiecesCollected;
        var defeated = RivalDataService.CalculateRivalsDefeatedFromCogPiecesCollected(_rivalLevel, pieces);
        foreach (var rival in _rivalPool.Take(defeated))
        {
            AddDefeatedRival(rival);
        }

        // The side panel counts from the last evolution, which may lie several levels back.
        var evolution = _characterData.GetCurrentCharacterEvolution();
        var sinceEvolution = pieces - CharactersService.CARD_EVOLUTION_TO_COG_PIECES_REQUIRED[evolution];
        SaveCounters(sinceEvolution / RivalDataService.RIVAL_LEVEL_TO_REWARDED_COGS[1]);
        _forceCreateNewRivals = true;
    }

    private void LoadCampaign()
    {
        var trains = ApplicationServices.Instance.GameStatusService.TrainCollection;
        for (var slot = 0; slot <= ALL_MISSIONS; slot++)
        {
            // A configuration may have switched the rival off since.
            if (
                LoadTrain(RivalKey, slot) is { } rival
                && trains.FindById(rival) is not null
                && CreateMission(rival).OrNull() is { } mission
            )
            {
                AssignMissionToAnchor(mission, AnchorOf((eTrackTypes)Load(TrackKey, slot)));
            }
        }

        if (_currentMissions.Count == 0)
        {
            CreateNewRivals(MAX_MISSIONS_AT_ONCE);
        }
    }

    private void SaveMapState()
    {
        RemoveAll(_playerTrainId, RivalKey, _missionAnchors.Count);
        RemoveAll(_playerTrainId, TrackKey, _missionAnchors.Count);
        for (var slot = 0; slot < _currentMissions.Count; slot++)
        {
            Save(RivalKey, slot, (int)_currentMissions[slot].RivalId);
            Save(TrackKey, slot, (int)_currentMissions[slot].MissionAnchor!.TrackType);
        }

        SaveManager.Instance.Save(KeyOf(RivalLevelKey), _rivalLevel);
    }

    private void ClearSavedSlot(eTrackTypes track)
    {
        for (var slot = 0; slot < _missionAnchors.Count; slot++)
        {
            if (Load(TrackKey, slot) == (int)track)
            {
                SaveManager.Instance.Remove(GetFormattedSaveKey(_playerTrainId, RivalKey, slot));
                SaveManager.Instance.Remove(GetFormattedSaveKey(_playerTrainId, TrackKey, slot));
                return;
            }
        }
    }

    private void AddDefeatedRival(eTrainIDs rival)
    {
        Save(DefeatedRivalsKey, _defeatedRivals.Count, (int)rival);
        _defeatedRivals.Add(rival);
    }

    private void SaveCounters(int racesWon)
    {
        SaveManager.Instance.Save(KeyOf(RacesWonKey), racesWon);
        SaveManager.Instance.Save(
            KeyOf(RacesRequiredKey),
            MissionSelectionUI.EVOLUTION_TO_REQUIRED_RACES_WON[_characterData.GetCurrentCharacterEvolution()]
        );
    }

    private void RefreshCounters() =>
        _missionSelectionUI.SetupText(
            SaveManager.Instance.Load(KeyOf(RacesWonKey), 0),
            SaveManager.Instance.Load(
                KeyOf(RacesRequiredKey),
                MissionSelectionUI.EVOLUTION_TO_REQUIRED_RACES_WON[CharacterCard.eCharacterEvolution.COPPER]
            )
        );

    private string KeyOf(string key) => GetFormattedSaveKey(_playerTrainId, key);

    private int Load(string key, int index) =>
        SaveManager.Instance.Load(GetFormattedSaveKey(_playerTrainId, key, index), Missing);

    /// <summary>Returns null if nothing is saved there, or if the train is unknown.</summary>
    private eTrainIDs? LoadTrain(string key, int index) =>
        (eTrainIDs)Load(key, index) is var train && GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.ContainsKey(train)
            ? train
            : null;

    private void Save(string key, int index, int value) =>
        SaveManager.Instance.Save(GetFormattedSaveKey(_playerTrainId, key, index), value);

    private static void ForgetWave(eTrainIDs train)
    {
        SaveManager.Instance.Remove(GetFormattedSaveKey(train, RecentlyDefeatedTrackKey));
        RemoveAll(train, DefeatedRivalsKey, MostRivalsOfAWave);
        RemoveAll(train, TrackKey, ALL_MISSIONS);
        RemoveAll(train, RivalKey, ALL_MISSIONS);
        RemoveAll(train, TrackPlayedKey, ALL_MISSIONS);
    }

    private static void RemoveAll(eTrainIDs train, string key, int count)
    {
        for (var i = 0; i < count; i++)
        {
            SaveManager.Instance.Remove(GetFormattedSaveKey(train, key, i));
        }
    }
}
