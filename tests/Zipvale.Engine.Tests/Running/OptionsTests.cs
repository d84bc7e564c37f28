namespace Zipvale.Engine.Tests;

public class OptionsTests
{
    [Fact]
    public void EverySwitchWorksBesideTheOthers()
    {
        var options = Options.Parse(
            "--showcase --offscreen --frames 60 --draw-every 9 --tier mid --touches t --picture p --sound s --seed -3 --data d --size 1024x768 --locale de-DE --report".Split(
                ' '
            )
        );
        Assert.Equal("", options.Showcase);
        Assert.True(options.IsOffscreen && options.WantsReport);
        Assert.Equal((60, -3, 1024, 768), (options.Frames, options.Seed, options.Width, options.Height));
        Assert.Equal(
            ("t", "p", "s", "d", "de-DE"),
            (options.TouchesFile, options.PictureFile, options.SoundFile, options.DataFolder, options.Locale)
        );
        Assert.Equal((9, QualityTier.Mid), (options.DrawEvery, options.Tier));
        Assert.Equal("Meadow", Options.Parse(["--showcase", "Meadow"]).Showcase);
    }

    [Theory]
    [InlineData("--fast")]
    [InlineData("Meadow")]
    [InlineData("--frames")]
    [InlineData("--frames 0")]
    [InlineData("--frames --report")]
    [InlineData("--picture ")]
    [InlineData("--draw-every 5")]
    [InlineData("--tier 2")]
    [InlineData("--seed x")]
    [InlineData("--size 100")]
    [InlineData("--size 0x100")]
    [InlineData("--locale 7")]
    public void WhatMakesNoSenseIsRefused(string arguments) =>
        Assert.Throws<StartFailure>(() => Options.Parse(arguments.Split(' ')));
}
