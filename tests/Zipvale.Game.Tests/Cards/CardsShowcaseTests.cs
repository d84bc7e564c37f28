using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests;

public sealed class CardsShowcaseTests : PlayTest
{
    [Fact]
    public void EighteenRestingCardsTakeFewDrawCallsAndNoMemory()
    {
        UseGraphics();
        StartShowcase("Cards");
        Frames(60);

        var before = GC.GetAllocatedBytesForCurrentThread();
        Frame();

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.InRange(Graphics.DrawCalls, 18, 200);
        Assert.Empty(Errors);
    }

    [Fact]
    public void EveryLanguageHasItsWords()
    {
        StartShowcase("Cards");
        var localization = CoreServices.Get<ILocalizationService>()!;

        foreach (var locale in localization.SupportedLocales!)
        {
            localization.Locale = locale;
            Assert.Equal(
                ((string[])["EVOLVED__", "UPGRADED_ _", "WINS_"]).Select(static word => word + TrainCaption.Language),
                TrainCaption.LoadWords().OrNull()?.Sprites
            );
        }
    }
}
