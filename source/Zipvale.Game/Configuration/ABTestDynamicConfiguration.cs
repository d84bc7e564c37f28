/*
 * Copies one A/B test switch from a loaded file into the static property of
 * GameABTestConfiguration.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Fills <see cref="GameABTestConfiguration"/>.</summary>
public sealed class ABTestDynamicConfiguration : FilterableConfiguration
{
    public override string Key => "ABTestConfiguration";

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (file != null && file.Values.Count > 0)
        {
            // An empty file leaves the switch alone, but a file without this key turns it off.
            GameABTestConfiguration.TWO_PLAYERS_LOCK_DUPLICATE_TRAIN = file.Values.GetValue(
                GameConstants.ABTestConfigurationKeys.TWO_PLAYERS_LOCK_DUPLICATE_TRAIN,
                false
            );
        }
    }
}
