using static Zipvale.Game.CharacterCard;
using static Zipvale.Game.GameEnums;
using static Zipvale.Game.TelemetryCustomUserPropertiesHandler;

namespace Zipvale.Game;

/// <summary>Updates the analytics properties that list and count the trains of each look.</summary>
internal static class CardTierProperties
{
    /// <summary>The two properties of each look, in the order of <see cref="eCharacterEvolution"/>.</summary>
    private static readonly (eCustomUserProperties List, eCustomUserProperties Count)[] s_tiers =
    [
        (eCustomUserProperties.LIST_TRAINS_COOPER_TIER, eCustomUserProperties.TOTAL_TRAINS_COOPER_TIER),
        (eCustomUserProperties.LIST_TRAINS_SILVER_TIER, eCustomUserProperties.TOTAL_TRAINS_SILVER_TIER),
        (eCustomUserProperties.LIST_TRAINS_GOLD_TIER, eCustomUserProperties.TOTAL_TRAINS_GOLD_TIER),
        (eCustomUserProperties.LIST_TRAINS_HALO_TIER, eCustomUserProperties.TOTAL_TRAINS_HALO_TIER),
    ];

    /// <summary>Moves a train from its previous look to the new one; a second call changes nothing.</summary>
    public static void Promote(eTrainIDs train, eCharacterEvolution evolution)
    {
        var entry = train + ";";
        if (evolution > eCharacterEvolution.COPPER)
        {
            var left = s_tiers[(int)evolution - 1];
            if (GetStringPropertyValue(left.List) is var before && before.Contains(entry))
            {
                SetPropertyValue(left.List, before.Replace(entry, ""));
                IncrementProperty(left.Count, -1);
            }
        }

        var reached = s_tiers[(int)evolution];
        var trains = GetStringPropertyValue(reached.List).Replace(DEFAULT_STRING_VALUE, "");
        if (!trains.Contains(entry))
        {
            SetPropertyValue(reached.List, trains + entry);
            IncrementProperty(reached.Count, 1);
        }
    }
}
