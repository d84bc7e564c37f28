/*
 * Checks the simulated ad windows: the factory methods return null here, while windows added as
 * components by hand must end with a single event, the chosen state and their object destroyed.
 */
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Framework.AdvertisementGUIInterstitial;

namespace Zipvale.Game.Tests.GrownUps;

public class SimulatedAdTests : PlayTest
{
    [Fact]
    public void OutsideAnEditorNoWindowOpens()
    {
        Assert.Null(AdvertisementGUIInterstitial.CreateInstance(AdConfig.AdEntry.Empty));
        Assert.Null(AdvertisementGUIPreloading.CreateInstance(AdConfig.AdEntry.Empty));
    }

    [Theory]
    [InlineData("Set Reward Fail,CloseAd", "closed", eAdsDebugState.SUCCESS | eAdsDebugState.NOT_REWARDED)]
    [InlineData("Set Ad Fail,Open Ad", "clicked", eAdsDebugState.FAIL)]
    [InlineData("Preload Failed", "clicked", eAdsDebugState.PRELOAD_FAILED)]
    public void AWindowEndsOnceWithTheOutcomeThatWasChosen(string buttons, string end, eAdsDebugState state)
    {
        var holder = new SceneObject("Window");
        var window = buttons.StartsWith("Preload")
            ? holder.AddComponent<AdvertisementGUIPreloading>()
            : holder.AddComponent<AdvertisementGUIInterstitial>();
        List<(string, eAdsDebugState)> ends = [];
        // Both events write to one list, so a wrong end or a second one would break the
        // comparison.
        window.GUIInterstitialClicked += window => ends.Add(("clicked", window.CurrentState));
        window.GUIInterstitialClosed += window => ends.Add(("closed", window.CurrentState));
        Array.ForEach(buttons.Split(','), TapGui);
        Play(0.1f);
        Assert.Equal([(end, state)], ends);
        // The local still holds a reference, so this is true only through the engine's own
        // equality, which treats a destroyed object as null.
        Assert.True(holder == null);
    }
}
