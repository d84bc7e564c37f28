using System.Globalization;
using Zipvale.Framework;
using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>What a child has achieved with one train. It is saved under the train's name.</summary>
public sealed class CharacterData(eTrainIDs characterId)
{
    public const string CURRENT_STARTING_SPEED_STAT_SAVE_KEY = "_CURRENT_STARTING_SPEED_STAT";
    public const string CURRENT_ACCELERATION_STAT_SAVE_KEY = "_CURRENT_ACCELERATION_STAT";
    public const string CURRENT_BOOST_STAT_SAVE_KEY = "_CURRENT_BOOST_STAT";
    public const string COG_PROGRESSION_SAVE_KEY = "_COG_PROGRESSION";
    public const string COG_PIECES_COLLECTED_SAVE_KEY = "_COG_PIECES_COLLECTED";

    private readonly string _name = GameConstants.TRAIN_IDS_TO_CHARACTER_NAME[characterId];

    /// <summary>The values as they were last loaded or saved.</summary>
    private readonly Dictionary<string, int> _saved = [];

    public eTrainIDs CharacterId { get; } = characterId;

    /// <summary>The number of cogs that were put into this stat; likewise for the next two.</summary>
    public int CurrentStartingSpeedStat { get; set; }
    public int CurrentAccelerationStat { get; set; }
    public int CurrentBoostStat { get; set; }

    /// <summary>Pieces on the wheel that makes the next cog.</summary>
    public int CogWheelProgression { get; set; }

    /// <summary>All pieces ever won with this train.</summary>
    public int CogPiecesCollected { get; set; }

    public eCharacterEvolution GetCurrentCharacterEvolution() =>
        CharactersService.GetCharacterEvolution(CogPiecesCollected);

    public int CogPiecesToNextTier() => CharactersService.GetCogsToNextTier(CogPiecesCollected);

    public void LoadAll()
    {
        CurrentStartingSpeedStat = Load(CURRENT_STARTING_SPEED_STAT_SAVE_KEY);
        CurrentAccelerationStat = Load(CURRENT_ACCELERATION_STAT_SAVE_KEY);
        CurrentBoostStat = Load(CURRENT_BOOST_STAT_SAVE_KEY);
        CogWheelProgression = Load(COG_PROGRESSION_SAVE_KEY);
        CogPiecesCollected = Load(COG_PIECES_COLLECTED_SAVE_KEY);
    }

    /// <summary>
    /// Takes over what has changed in the saved game, and keeps what is not saved yet, such as a cog that the child is
    /// just placing.
    /// </summary>
    internal void LoadChanges()
    {
        CurrentStartingSpeedStat = LoadChange(CURRENT_STARTING_SPEED_STAT_SAVE_KEY, CurrentStartingSpeedStat);
        CurrentAccelerationStat = LoadChange(CURRENT_ACCELERATION_STAT_SAVE_KEY, CurrentAccelerationStat);
        CurrentBoostStat = LoadChange(CURRENT_BOOST_STAT_SAVE_KEY, CurrentBoostStat);
        CogWheelProgression = LoadChange(COG_PROGRESSION_SAVE_KEY, CogWheelProgression);
        CogPiecesCollected = LoadChange(COG_PIECES_COLLECTED_SAVE_KEY, CogPiecesCollected);
    }

    /// <summary>Also notifies analytics.</summary>
    public void SaveAll()
    {
        SaveStartingSpeedStat();
        SaveAccelerationStat();
        SaveBoostStat();
        SaveCogProgression();
        SaveCogPiecesCollected();
        SetCustomUserProperties();
        TavroTelemetry.UpdateUserProperties();
    }

    public void SaveStartingSpeedStat() => Save(CURRENT_STARTING_SPEED_STAT_SAVE_KEY, CurrentStartingSpeedStat);

    public void SaveAccelerationStat() => Save(CURRENT_ACCELERATION_STAT_SAVE_KEY, CurrentAccelerationStat);

    public void SaveBoostStat() => Save(CURRENT_BOOST_STAT_SAVE_KEY, CurrentBoostStat);

    public void SaveCogProgression() => Save(COG_PROGRESSION_SAVE_KEY, CogWheelProgression);

    public void SaveCogPiecesCollected() => Save(COG_PIECES_COLLECTED_SAVE_KEY, CogPiecesCollected);

    /// <summary>
    /// Resets all values to those of a new train. The saved game keeps zeros, because cloud saving sends nothing for keys
    /// that were removed, and the account would restore the old values.
    /// </summary>
    public void ResetAll()
    {
        CurrentStartingSpeedStat = CurrentAccelerationStat = CurrentBoostStat = 0;
        CogWheelProgression = CogPiecesCollected = 0;
        SaveStartingSpeedStat();
        SaveAccelerationStat();
        SaveBoostStat();
        SaveCogProgression();
        SaveCogPiecesCollected();
    }

    internal void SetCustomUserProperties()
    {
        var train = CharacterId.ToString();
        SetProperty(train, CogWheelProgression);
        SetProperty(train + ".acceleration", CurrentAccelerationStat);
        SetProperty(train + ".boost", CurrentBoostStat);
        SetProperty(train + ".initialboost", CurrentStartingSpeedStat);
        TavroTelemetry.SetUserProperty(train + ".card", GetCurrentCharacterEvolution().ToString());

        static void SetProperty(string key, int value) =>
            TavroTelemetry.SetUserProperty(key, value.ToString(CultureInfo.InvariantCulture));
    }

    private int Load(string key) => _saved[key] = SaveManager.Instance.Load(_name + key, 0);

    private int LoadChange(string key, int current)
    {
        var unsaved = current - _saved.GetValueOrDefault(key);
        return Math.Max(Load(key) + unsaved, 0);
    }

    private void Save(string key, int value) => SaveManager.Instance.Save(_name + key, _saved[key] = value);
}
