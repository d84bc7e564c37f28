using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>The trading card of one train.</summary>
public class CharacterCard : Component
{
    /// <summary>What a card is made of; it rises with the cog pieces that its train has won.</summary>
    public enum eCharacterEvolution
    {
        COPPER = 0,
        SILVER = 1,
        GOLD = 2,
        FOIL = 3,
    }

    public enum eCharacterStat
    {
        NONE = 0,
        STARTING_SPEED = 1,
        ACCELERATION = 2,
        BOOST = 3,
    }
}
