/*
 * Represents a train as a carousel entry, asking CharactersService on each read whether its card
 * can flip.
 */
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game;

/// <summary>A train to choose.</summary>
public sealed class ZVLTrainDataItem(eTrainIDs trainId, string name) : ZVLDataItem((int)trainId, name)
{
    public eTrainIDs TrainID { get; } = trainId;

    public bool CanFlip => CharactersService.IsCharacterFlippable(TrainID);
}
