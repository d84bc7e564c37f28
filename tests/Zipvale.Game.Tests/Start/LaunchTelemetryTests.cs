/*
 * Starts the game with a telemetry listener attached and checks the properties and events that a
 * launch reports. Launch clears the shared listener, starts the game and waits for the first view,
 * so preferences, clock and files must be prepared before it is called. Two tests then invoke the
 * launch action once more by hand, and the listener shows the latest value of each property.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Start;

public sealed class LaunchTelemetryTests : PlayTest
{
    /// <summary>
    /// At 8:00 on March 1, 2024, a leap year, February 27 without a time lies 3 days back. From
    /// 9:00 on that day only 2 days and 23 hours have passed, which gives 2. Empty, unreadable and
    /// future dates give 0.
    /// </summary>
    [Theory]
    [InlineData("", "0")]
    [InlineData("02/27/2024", "3")]
    [InlineData("2024-02-27 09:00", "2")]
    [InlineData("03/09/2024", "0")]
    [InlineData("long ago", "0")]
    public void TheDaysSinceTheLastLaunchAreCountedOnce(string stored, string days)
    {
        SetClock(new DateTime(2024, 3, 1, 8, 0, 0));
        Preferences.SetText(LaunchTelemetryAction.LastLaunchDateKey, stored);
        var heard = Launch();

        // The start has already stored today's date. Counting again from that date would replace
        // the expected days with 0.
        DataAsset.Create<LaunchTelemetryAction>().Invoke();

        Assert.Equal(days, heard.Properties["NB_DAYS_SINCE_LAST_LOGIN"]);
        Assert.Equal("03/01/2024", Preferences.GetText(LaunchTelemetryAction.LastLaunchDateKey));
    }

    [Fact]
    public void ALaunchReportsDeviceAndSettings()
    {
        File.WriteAllText(Path.Combine(DataFolder, "installed-packages.txt"), "com.tavro.internal");

        var heard = Launch();

        Assert.Equal(("True", "1280"), (heard.Properties["INTERNAL_DEVICE"], heard.Properties["DEVICE_DISPLAY_WIDTH"]));
        Assert.Equal($"{Application.VersionCode}", heard.Properties["BUILD_NUMBER"]);
        Assert.Equal("On", heard.Events["Settings.Settings_Music"]["result"]);
        Assert.Equal(Application.Version, heard.Properties["PACKAGE_com.tavro.tavronetwork"]);
        Assert.True(ABTest.Configuration!.LaunchTelemetryWasTriggered);
        Assert.Empty(Errors);
    }

    [Fact]
    public void MissingServicesHaveTheirFallbacks()
    {
        var heard = Launch();
        // The services are taken away after the start, so the values below can only come from the
        // second report.
        CoreServices.Set<IHardwareService>(null);
        CoreServices.Set<IApplicationService>(null);
        CoreServices.Set<ILocalizationService>(null);

        DataAsset.Create<LaunchTelemetryAction>().Invoke();

        string[] keys = ["DEVICE_DISPLAY_DPI", "BUILD_NUMBER", "LANGUAGE", "DEVICE_LOCATION", "LOCATION"];
        Assert.Equal(["0", "dev", "Unknown", "Unknown", "XX"], keys.Select(key => heard.Properties[key]));
    }

    private TelemetryListener Launch()
    {
        var heard = TelemetryListener.Begin();
        StartGame();
        WaitUntil(static () => CurrentViewKey is not null);
        return heard;
    }
}
