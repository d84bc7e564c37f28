using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>Rates the device by the saved results of the benchmark, and gives the tier for each feature.</summary>
public sealed class TierService : ZVLService
{
    private const int SHADER_LOD_LOW = 100;
    private const int SHADER_LOD_HIGH = 200;

    /// <summary>Render scores below this are too low for all pixels of a 4K monitor.</summary>
    private const int LargePictureScore = 200;

    /// <summary>The values are in ascending order, because tiers are compared by them.</summary>
    public enum eDeviceTier
    {
        LOW = 0,
        MID = 1,
        HIGH = 2,
    }

    public enum eFeatureID
    {
        TRACK_DEFINITION = 0,
        OPTIONAL_VFX = 1,
        SCALABLE_VFX = 2,
        TRACK_CURVE_DETECTION = 3,
        PROPS = 4,
        BUFFER = 5,
    }

    /// <summary>Load scores below the first limit mean a high tier, those below the second a middle one.</summary>
    internal int _loadingHighEndGate = 750;
    internal int _loadingMidEndGate = 1500;

    /// <summary>Render scores below the first limit mean a low tier, those below the second a middle one.</summary>
    internal int _renderingLowEndGate = 5;
    internal int _renderingMidEndGate = 10;

    private readonly Dictionary<eFeatureID, eDeviceTier> _featureToTier = [];

    public eDeviceTier CurrentTier { get; private set; } = eDeviceTier.HIGH;

    public override void Init()
    {
        base.Init();
        CheckDeviceTier();
        InitializeShaderLOD();
        foreach (var feature in Enum.GetValues<eFeatureID>())
        {
            _featureToTier[feature] = CurrentTier;
        }
    }

    public void CheckDeviceTier()
    {
        CurrentTier = (eDeviceTier)
            Math.Min(
                (int)RateDrawing(BenchmarkStatistics.RenderScore),
                (int)RateLoading(BenchmarkStatistics.LoadScore)
            );
        BenchmarkStatistics.DeviceTier = (int)CurrentTier;
        if (Quality.ForcedTier is { } forced)
        {
            CurrentTier = (eDeviceTier)forced;
        }

        Quality.HalvesLargePictures = Quality.ForcedTier is null
            ? BenchmarkStatistics.RenderScore < LargePictureScore
            : Quality.ForcedTier != QualityTier.High;
    }

    public eDeviceTier GetTierForFeature(eFeatureID feature) => _featureToTier.GetValueOrDefault(feature);

    private eDeviceTier RateDrawing(int score) =>
        score < _renderingLowEndGate ? eDeviceTier.LOW
        : score < _renderingMidEndGate ? eDeviceTier.MID
        : eDeviceTier.HIGH;

    private eDeviceTier RateLoading(int score) =>
        score < _loadingHighEndGate ? eDeviceTier.HIGH
        : score < _loadingMidEndGate ? eDeviceTier.MID
        : eDeviceTier.LOW;

    private void InitializeShaderLOD()
    {
        Quality.Tier = (QualityTier)CurrentTier;
        if (CurrentTier == eDeviceTier.LOW)
        {
            Quality.ShaderDetail = SHADER_LOD_LOW;
            Quality.TextureLimit = 2;
        }
        else
        {
            Quality.ShaderDetail = SHADER_LOD_HIGH;
        }
    }
}
