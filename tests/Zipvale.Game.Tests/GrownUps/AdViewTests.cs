using Zipvale.Framework;

namespace Zipvale.Game.Tests.GrownUps;

public class AdViewTests : GateTest
{
    [Fact]
    public void TheWarningLeadsOverItsMessageAndItsGateToTheTitleOnce()
    {
        var passes = 0;
        AdvertisementWarningView.OnDidPassAdWarningView += Count;
        StartShowcase("AdWarning");
        WaitForView("DIALOG_PROMPT");
        Play(0.5f);
        Tap("Confirm");
        PassGate();
        WaitForView("MAIN_MENU");
        AdvertisementWarningView.OnDidPassAdWarningView -= Count;
        Assert.Equal(1, passes);
        Assert.True(SaveManager.Instance.Load(AdvertisementWarningView.PASSED_AGEGATE_KEY, false));
        Assert.Empty(Errors);

        void Count() => passes++;
    }

    [Fact]
    public void TheIntroMovesOnWhenNoAdComes()
    {
        StartShowcase("AdIntro");
        WaitForView("MAIN_MENU", 8);
        Assert.Null(AdvertisementHelper.CurrentProcessingAdService);
        Assert.Empty(Errors);
    }
}
