/*
 * Keeps the benchmark's results as integers in the saved game. Benchmark writes the count and the
 * scores, and TierService turns the scores into a tier, which it stores here too. The properties
 * go through Load and Save, which also work without a save manager.
 */
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>The saved results of the benchmark, which runs once, at the first start.</summary>
public static class BenchmarkStatistics
{
    /// <summary>
    /// Lies below every limit in TierService. With the default limits, a render score of -1 rates
    /// LOW and a load score of -1 rates HIGH, and the lower of the two, LOW, becomes the tier.
    /// </summary>
    public const int UNKNOWN_SCORE = -1;
    public const int UNKNOWN_TIER = -1;

    private const string BenchmarkCountKey = "BENCHMARK_COUNT";
    private const string LoadScoreKey = "BENCHMARK_LOADING_SCORE";
    private const string RenderScoreKey = "BENCHMARK_RENDERING_SCORE";
    private const string DeviceTierKey = "BENCHMARK_DEVICE_TIER";

    public static int BenchmarkCount
    {
        get => Load(BenchmarkCountKey, 0);
        set => Save(BenchmarkCountKey, value);
    }

    /// <summary>Milliseconds: less is better.</summary>
    public static int LoadScore
    {
        get => Load(LoadScoreKey, UNKNOWN_SCORE);
        set => Save(LoadScoreKey, value);
    }

    /// <summary>Frames per second: more is better.</summary>
    public static int RenderScore
    {
        get => Load(RenderScoreKey, UNKNOWN_SCORE);
        set => Save(RenderScoreKey, value);
    }

    /// <summary>A value of <see cref="TierService.eDeviceTier"/>.</summary>
    public static int DeviceTier
    {
        get => Load(DeviceTierKey, UNKNOWN_TIER);
        set => Save(DeviceTierKey, value);
    }

    public static int Load(string key, int defaultValue) =>
        SaveManager.IsInstanceNull ? defaultValue : SaveManager.Instance.Load(key, defaultValue);

    public static void Save(string key, int value)
    {
        if (!SaveManager.IsInstanceNull)
        {
            // Without a save manager the value is dropped, and the next Load returns its default.
            SaveManager.Instance.Save(key, value);
        }
    }
}
