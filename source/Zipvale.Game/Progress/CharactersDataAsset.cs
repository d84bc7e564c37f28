/*
 * Looks up a train's card data through a dictionary that Init builds from the list, or GetData on
 * first use.
 */
using Zipvale.Engine;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>What each train's card shows, and how far the train can be improved.</summary>
public sealed class CharactersDataAsset : DataAsset
{
    internal List<CharacterDataAssetData> _characterDatas = [];

    private readonly Dictionary<eTrainIDs, CharacterDataAssetData> _byTrain = [];

    public void Init()
    {
        foreach (var data in _characterDatas)
        {
            // If two entries share an ID, the later one wins.
            _byTrain[data.CharacterID] = data;
        }
    }

    public CharacterDataAssetData? GetData(eTrainIDs train)
    {
        if (_byTrain.Count == 0)
        {
            Init();
        }

        return _byTrain.GetValueOrDefault(train);
    }
}
