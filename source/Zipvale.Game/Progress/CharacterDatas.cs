using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>The progress of every train.</summary>
public sealed class CharacterDatas
{
    private readonly List<CharacterData> _characterDatas = [];

    /// <summary>Whether a cog piece was ever won, with any train.</summary>
    public bool HasProgress => _characterDatas.Exists(static data => data.CogPiecesCollected > 0);

    public void Init()
    {
        _characterDatas.Clear();
        foreach (var train in Enum.GetValues<eTrainIDs>())
        {
            if (GameConstants.TRAIN_IDS_TO_CHARACTER_NAME.ContainsKey(train))
            {
                var data = new CharacterData(train);
                data.LoadAll();
                _characterDatas.Add(data);
            }
        }

        CoreServices.Get<ICloudSaving>()?.ReadComplete += Reload;
    }

    public CharacterData? GetData(eTrainIDs train)
    {
        foreach (var data in _characterDatas)
        {
            if (data.CharacterId == train)
            {
                return data;
            }
        }

        return null;
    }

    public void SaveCharacter(eTrainIDs train) => GetData(train)?.SaveAll();

    public void SaveAllCharacterDatas() => _characterDatas.ForEach(static data => data.SaveAll());

    public void ResetAllCharacterDatas()
    {
        _characterDatas.ForEach(static data => data.ResetAll());
        SetAllCharacterCustomUserProperties();
    }

    public void SetAllCharacterCustomUserProperties()
    {
        _characterDatas.ForEach(static data => data.SetCustomUserProperties());
        TavroTelemetry.UpdateUserProperties();
    }

    /// <summary>
    /// Called when the account's progress has been loaded. If a train's number of cog pieces has changed, the train's
    /// saved map is out of date.
    /// </summary>
    private void Reload()
    {
        foreach (var data in _characterDatas)
        {
            var pieces = data.CogPiecesCollected;
            data.LoadChanges();
            if (data.CogPiecesCollected != pieces)
            {
                MissionMap.RebuildOnNextVisit(data.CharacterId);
            }
        }
    }
}
