/*
 * Reads the train factors from a file and writes them straight into the static properties of
 * TrainStatsConfiguration, which the static using lets it name without a prefix. The values are
 * replaced together or, if the file is null or empty, not at all.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.TrainStatsConfiguration;
using Keys = Zipvale.Game.GameConstants.TrainStatsConfigurationKeys;

namespace Zipvale.Game;

/// <summary>Fills <see cref="TrainStatsConfiguration"/>. A file sets every value: missing ones become 0.</summary>
public sealed class TrainStatsDynamicConfiguration : FilterableConfiguration
{
    public override string Key => "TrainStatsConfiguration";

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (file == null || file.Values.Count == 0)
        {
            return;
        }

        // The first write runs the static constructor of TrainStatsConfiguration if nothing has
        // yet, so its defaults come before the file's values. In a file that lacks this key, the
        // default of 0.33 gives way to 0.
        TapMaxVelocityIncreasePerCardEvolution = Number(Keys.TapMaxVelocityIncreasePerCardEvolution);
        BoostMaxVelocityIncreasePerCardEvolution = Number(Keys.BoostMaxVelocityIncreasePerCardEvolution);
        LandingBoostDurationIncreasePerCardEvolution = Number(Keys.LandingBoostDurationIncreasePerCardEvolution);
        TapMaxVelocityIncreasePerAccelerationStat = Number(Keys.TapMaxVelocityIncreasePerAccelerationStat);
        InitialBoostMaxVelocityIncreasePerStartingSpeedStat = Number(
            Keys.InitialBoostMaxVelocityIncreasePerStartingSpeedStat
        );
        LandingBoostDurationIncreasePerStartingSpeedStat = Number(
            Keys.LandingBoostDurationIncreasePerStartingSpeedStat
        );
        BoostDurationIncreasePerBoostStat = Number(Keys.BoostDurationIncreasePerBoostStat);
        BoostCooldownDecreasePerBoostStat = Number(Keys.BoostCooldownDecreasePerBoostStat);

        float Number(string key) => file.Values.GetValue(key, 0f);
    }
}
