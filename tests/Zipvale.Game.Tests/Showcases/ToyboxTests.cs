/*
 * Taps twelve points across each listed showcase, then checks that enough voices are in the mixer
 * and that no error or exception was logged.
 */
using Zipvale.Content;
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Showcases;

/// <summary>Plays with the showcases for children, as a child would.</summary>
public sealed class ToyboxTests : WorldTest
{
    public ToyboxTests()
    {
        GameLayers.Name();
    }

    [Theory]
    [InlineData("Letters")]
    [InlineData("Motion")]
    [InlineData("Orchestra")]
    [InlineData("Sparks")]
    [InlineData("Toys")]
    public void AnswersEveryTouchWithASound(string showcase)
    {
        Scenes.Load("Showcase/" + showcase);
        Frames(30, 1 / 60f);
        for (var i = 0; i < 12; i++)
        {
            // The points run from 8% to 91.6% of the width, alternating between 20% and 60% of the
            // height, so they cover the screen in a zigzag.
            var (x, y) = (Screen.Width * (0.08f + i * 0.076f), Screen.Height * (i % 2 == 0 ? 0.2f : 0.6f));
            FingerDown(x, y);
            Frames(2, 1 / 60f);
            FingerUp(x, y);
            Frames(8, 1 / 60f);
        }

        Assert.True(Mixer.VoiceCount > 3, $"{Mixer.VoiceCount}");
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Err") || line.StartsWith("Exc"));
    }
}
