using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>How much better cards and cogs make a train.</summary>
public sealed class TrainStatsConfiguration : Singleton<TrainStatsConfiguration>
{
    public static float TapMaxVelocityIncreasePerCardEvolution { get; internal set; } = 0.33f;
    public static float BoostMaxVelocityIncreasePerCardEvolution { get; internal set; } = 0.5f;
    public static float LandingBoostDurationIncreasePerCardEvolution { get; internal set; } = 0.33f;
    public static float TapMaxVelocityIncreasePerAccelerationStat { get; internal set; } = 0.2f;
    public static float InitialBoostMaxVelocityIncreasePerStartingSpeedStat { get; internal set; } = 0.6f;
    public static float LandingBoostDurationIncreasePerStartingSpeedStat { get; internal set; } = 0.2f;
    public static float BoostDurationIncreasePerBoostStat { get; internal set; } = 0.35f;
    public static float BoostCooldownDecreasePerBoostStat { get; internal set; } = 1;

    private TrainStatsDynamicConfiguration? _configuration;

    protected override void Initialize()
    {
        base.Initialize();
        _configuration = DynamicConfiguration.Create<TrainStatsDynamicConfiguration>();
        _configuration.Load();
    }
}
