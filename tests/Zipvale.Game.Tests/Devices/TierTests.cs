/*
 * Checks how benchmark scores choose the device tier and whether large pictures are halved. The
 * scores are static, and services that are already running have read the old ones, so each test
 * sets its scores first and then calls StartServices again.
 */
using Zipvale.Engine;
using static Zipvale.Game.TierService;

namespace Zipvale.Game.Tests.Devices;

public class TierTests : GameTest
{
    /// <summary>
    /// The rows sit on both sides of each limit: a render score of 55 with a load score of 749 is
    /// HIGH, but 54 or 750 gives MID, and 24 or 1500 gives LOW.
    /// </summary>
    [Theory]
    [InlineData(400, 600, eDeviceTier.HIGH)]
    [InlineData(55, 749, eDeviceTier.HIGH)]
    [InlineData(55, 750, eDeviceTier.MID)]
    [InlineData(54, 100, eDeviceTier.MID)]
    [InlineData(25, 1499, eDeviceTier.MID)]
    [InlineData(24, 100, eDeviceTier.LOW)]
    [InlineData(400, 1500, eDeviceTier.LOW)]
    [InlineData(-1, int.MaxValue, eDeviceTier.LOW)]
    public void ScoresDecideTheTier(int renderScore, int loadScore, eDeviceTier tier)
    {
        (BenchmarkStatistics.RenderScore, BenchmarkStatistics.LoadScore) = (renderScore, loadScore);
        StartServices();
        Assert.Equal(tier, Services.TierService.CurrentTier);
        Assert.Equal((int)tier, BenchmarkStatistics.DeviceTier);
        Assert.Equal(tier, Services.TierService.GetTierForFeature(eFeatureID.PROPS));
    }

    /// <summary>
    /// Without a forced tier the limit is a render score of 200; with a score of -1 the forced tier
    /// decides.
    /// </summary>
    [Theory]
    [InlineData(199, null, true)]
    [InlineData(200, null, false)]
    [InlineData(-1, QualityTier.Low, true)]
    [InlineData(-1, QualityTier.High, false)]
    public void OnlyAFastComputerDrawsEveryPixelOfALargePicture(int renderScore, QualityTier? forced, bool isHalved)
    {
        (BenchmarkStatistics.RenderScore, Quality.ForcedTier) = (renderScore, forced);
        StartServices();
        Assert.Equal(isHalved, Quality.HalvesLargePictures);
    }
}
