/*
 * Holds the static factors by which card evolutions and cogs improve a train. The static
 * constructor fills in the defaults before anything can read them, and Initialize then has
 * TrainStatsDynamicConfiguration load a file over them. The values are shared by the whole game
 * and don't belong to the instance.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>How much each card evolution and each cog improves a train.</summary>
public sealed class TrainStatsConfiguration : Singleton<TrainStatsConfiguration>
{
    public static float TapMaxVelocityIncreasePerCardEvolution { get; internal set; }
    public static float BoostMaxVelocityIncreasePerCardEvolution { get; internal set; }
    public static float LandingBoostDurationIncreasePerCardEvolution { get; internal set; }
    public static float TapMaxVelocityIncreasePerAccelerationStat { get; internal set; }
    public static float InitialBoostMaxVelocityIncreasePerStartingSpeedStat { get; internal set; }
    public static float LandingBoostDurationIncreasePerStartingSpeedStat { get; internal set; }
    public static float BoostDurationIncreasePerBoostStat { get; internal set; }
    public static float BoostCooldownDecreasePerBoostStat { get; internal set; }

    private TrainStatsDynamicConfiguration? _configuration;

    static TrainStatsConfiguration()
    {
        SetDefaults();
        // Static values outlive the objects of a world, so those from a file are put back to the
        // defaults here.
        Application.WorldEmptied += SetDefaults;
    }

    protected override void Initialize()
    {
        base.Initialize();
        _configuration = DynamicConfiguration.Create<TrainStatsDynamicConfiguration>();
        // Creating the instance has already run the static constructor, so the defaults can't
        // overwrite what is loaded.
        _configuration.Load();
    }

    private static void SetDefaults()
    {
        TapMaxVelocityIncreasePerCardEvolution = 0.33f;
        BoostMaxVelocityIncreasePerCardEvolution = 0.5f;
        LandingBoostDurationIncreasePerCardEvolution = 0.33f;
        TapMaxVelocityIncreasePerAccelerationStat = 0.2f;
        InitialBoostMaxVelocityIncreasePerStartingSpeedStat = 0.6f;
        LandingBoostDurationIncreasePerStartingSpeedStat = 0.2f;
        BoostDurationIncreasePerBoostStat = 0.35f;
        BoostCooldownDecreasePerBoostStat = 1;
    }
}
