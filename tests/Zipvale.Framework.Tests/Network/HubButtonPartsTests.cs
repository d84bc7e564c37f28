/*
 * Tests the parts behind the hub button: its configuration, the manager's start and pause, its
 * placement on screen and the resampling of its pictures. Configurations come from JSON through
 * Load, and the service's list of installed apps must be set before that, as it decides the order
 * of the apps. The pause tests compare the shared audio, voice-over and pause managers before and
 * after. Placement and resampling are checked by exact numbers.
 */
using System.Numerics;
using Zipvale.Engine;
using static Zipvale.Framework.TavroNetworkHubButtonUIAnchorScale;

namespace Zipvale.Framework.Tests.Network;

public sealed class HubButtonPartsTests : WorldTest
{
    /// <summary>
    /// Six apps remain in the first case, so the installed ones are dropped. In the second just
    /// three remain, so A1 and B1_new are put back at the end, where "B1" also matches the name
    /// with a suffix. A limit of 2 cuts after this reordering, giving "B1 C1", and a negative limit
    /// gives an empty list.
    /// </summary>
    [Theory]
    [InlineData("A1 B1 C1 D1 E1 F1 G1 H1", "B1,G1", "", "A1 C1 D1 E1 F1 H1")]
    [InlineData("A1 B1_new C1 D1 E1", "A1,B1", "", "C1 D1 E1 A1 B1_new")]
    [InlineData("A1 B1 C1", "A1", """, "ReprioritizeInstalledApps": false""", "A1 B1 C1")]
    [InlineData("A1 B1 C1", "A1", """, "MaxNbIconToShow": 2""", "B1 C1")]
    [InlineData("A1 B1 C1", "", """, "MaxNbIconToShow": -1""", "")]
    public void InstalledAppsOnlyFillUpAShortList(string apps, string installed, string settings, string expected)
    {
        var service = new TavroNetworkService();
        // The profile and the service are set up first, because UserTelemetry is used right after
        // without a null check.
        service.LoadProfile();
        service.Initialize();
        TavroNetworkService.UserTelemetry!.ListOfInstalledApps = installed;

        // Turns "A1 B1" into two quoted JSON strings. The extra settings bring their own leading
        // comma.
        var configuration = Load($$"""{"Apps": ["{{apps.Replace(" ", "\",\"")}}"]{{settings}} }""");

        Assert.Equal(expected, string.Join(' ', configuration.Apps));
    }

    [Fact]
    public void ALaterDocumentResetsValuesButKeepsLists()
    {
        var configuration = Load(
            """{"Apps": ["A1"], "UseButtonAgeGate": true, "Locations": {"MainMenu": {"AppCycleTimeInSecs": 2, "EnabledForPaidUser": "yes"}}}"""
        );
        var entry = configuration.FindLocation("MainMenu")!.Value;
        // A missing delay takes its default of 10, and "yes" is not accepted as a boolean, so that
        // value stays false.
        Assert.Equal((2, 10, false), (entry.AppCycleTimeInSecs, entry.CycleStartDelayInSecs, entry.EnabledForPaidUser));

        // Names none of the earlier keys: the flag falls back to false and the location
        // disappears, but the apps stay. The 0 hours are read back as 1.
        configuration.LoadFromJsonString("""{"FetchFromServerInHours": 0}""");

        Assert.Equal(["A1"], configuration.Apps);
        Assert.Equal((false, 1), (configuration.UseButtonAgeGate, configuration.FetchFromServerInHours));
        Assert.Null(configuration.FindLocation("MainMenu"));
    }

    [Fact]
    public void AStartWithoutAConnectionIsCompletedWhenItReturns()
    {
        var reachability = TavroInternetReachability.Instance;
        reachability.NetworkReachability = (int)NetworkKind.None;
        TavroNetworkHubButtonManager.Instance.Initialize(useUnscaledTime: true);
        Assert.False(TavroNetworkHubButtonManager.Initialized);

        // Setting the property must complete the waiting start at once, as no frame is run, and
        // must keep the unscaled-time choice made in the first call.
        reachability.NetworkReachability = (int)NetworkKind.LocalNetwork;

        Assert.True(TavroNetworkHubButtonManager.Initialized && TavroNetworkHubButtonManager.Instance.UseUnscaledTime);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APauseSilencesTheGameAndLeavesAnEarlierPauseStanding(bool wasPaused)
    {
        var (manager, audio, heard) = (TavroNetworkHubButtonManager.Instance, AudioManager.Instance, "");
        manager.Paused += () => heard += "paused ";
        manager.Resumed += () => heard += "resumed";
        if (wasPaused)
        {
            PauseManager.Instance.Pause();
        }

        manager.Pause(true);
        Assert.True(PauseManager.Instance.IsPaused);
        Assert.All(Silences(), Assert.True);

        manager.Pause(false);
        // Resuming restores the state found at the pause, so a game that was already paused stays
        // paused. Both events must have been raised exactly once.
        Assert.Equal((wasPaused, "paused resumed"), (PauseManager.Instance.IsPaused, heard));
        Assert.All(Silences(), Assert.False);

        // After a gate that was not passed, a game resumes what it never paused.
        PauseManager.Instance.Pause();
        // No Pause(true) precedes this call, so it must not lift a pause that someone else has
        // set.
        manager.Pause(false);
        Assert.True(PauseManager.Instance.IsPaused);

        // Some flags are negated so that true means silent throughout. A new array is built per
        // call, which reads the current state.
        bool[] Silences() =>
            [audio.IsMusicMuted, audio.IsSFXMuted, !audio.IsVOEnabled, !VoiceoverManager.Instance.IsEnabled];
    }

    [Fact]
    public void AfterAPauseSoundThatTheSettingsSwitchOffStaysOff()
    {
        var (manager, audio) = (TavroNetworkHubButtonManager.Instance, AudioManager.Instance);
        // Switched off before the pause, so that resuming has to follow the preferences instead of
        // turning all sound on. Effects were left on and must return.
        UserPreferences.MusicEnabled = UserPreferences.VoiceoversEnabled = false;
        manager.Pause(true);
        manager.Pause(false);
        Assert.Equal((true, false, false), (audio.IsMusicMuted, audio.IsSFXMuted, audio.IsVOEnabled));
        Assert.False(VoiceoverManager.Instance.IsEnabled);
    }

    /// <summary>
    /// With "10,0" the button moves 40 to the left and its hiding distance grows by 40, so the
    /// hidden position stays at 360 + 140 = 400 + 100 = 500. An offset with one part or with a word
    /// is ignored.
    /// </summary>
    [Theory]
    [InlineData("10,0", 360, 140)]
    [InlineData("10", 400, 100)]
    [InlineData("ten,0", 400, 100)]
    public void AnOffsetMovesTheButtonButNotWhereItHides(string offset, float x, float hidden)
    {
        TavroNetworkHubButtonManager.Instance.Configuration = Load("""{"Apps": []}""");
        var button = new SceneObject("Button").AddComponent<TavroNetworkHubButton>();
        var panel = button._tavroNetworkHubButtonUIPanel = button.AddComponent<TavroNetworkHubButtonUIPanel>();
        (button.Transform.LocalPosition, panel.HiddenPositionDiff) = (new Vector3(400, 50, 0), new Vector3(100, 0, 0));

        button.InitializeButton(new() { ButtonOffsetPercentage = offset }, "MainMenu");

        Assert.Equal((x, hidden), (button.Transform.LocalPosition.X, panel.HiddenPositionDiff.X));
    }

    /// <summary>
    /// The shift is half the button's size of 80 by 60: a corner moves it by 40 and 30 towards the
    /// inside, an edge along one axis alone.
    /// </summary>
    [Theory]
    [InlineData(eScreenPosition.TOP_RIGHT, -40, -30)]
    [InlineData(eScreenPosition.LEFT_EDGE, 40, 0)]
    [InlineData(eScreenPosition.BOTTOM_EDGE, 0, 30)]
    public void TheAnchorKeepsTheButtonInsideItsCorner(eScreenPosition position, float x, float y)
    {
        var container = new SceneObject("Container").Transform;
        var button = new SceneObject("Button", container).Transform;
        button.LocalScale = new Vector3(80, 60, 1);

        // The fields are filled in the callback because the position is checked right after adding
        // the component, with no frame between.
        container.AddComponent<TavroNetworkHubButtonUIAnchorScale>(anchor =>
        {
            anchor._screenPosition = position;
            (anchor._tavroNetworkHubButtonContainer, anchor._tavroNetworkHubButtonTransform) = (container, button);
        });

        Assert.Equal(new Vector3(x, y, 0), container.LocalPosition);
    }

    /// <summary>
    /// Fractions of the size are cut off, so 2.5 by 7.5 gives 2 by 7, or 14 pixels. Equal pixels
    /// must come out unchanged in all four channels, which fails if the filter's weights do not add
    /// up to one.
    /// </summary>
    [Theory]
    [InlineData(5, 3)]
    [InlineData(2.5f, 7.5f)]
    public void ResamplingKeepsAUniformColour(float width, float height)
    {
        var colour = new Color32(200, 100, 31, 128);
        var source = new Texture2D(2, 2);
        source.SetPixels([colour, colour, colour, colour]);

        var result = new BicubicTextureProcessor { Size = new Vector2(width, height) }.Process(source);

        Assert.Equal(Enumerable.Repeat(colour, (int)width * (int)height), result.Pixels.ToArray());
    }

    [Fact]
    public void ResamplingSoftensAnEdgeByHalf()
    {
        var source = new Texture2D(2, 1);
        source.SetPixels([new Color32(0, 0, 0), new Color32(200, 0, 0)]);

        // The nearest source values are 0, 0, 200 and 200, so the third pixel, for example,
        // becomes (100 + 200) / 2 = 150.
        var result = BicubicTextureProcessor.SampleBicubic(source, new Vector2(4, 1));

        // The filter alone gives 0, 19, 100 and 181, and the result is halfway to the nearest source pixel.
        Assert.Equal([0, 9, 150, 191], result.Pixels.ToArray().Select(static pixel => (int)pixel.R));
    }

    private static TavroNetworkHubButtonConfiguration Load(string json)
    {
        var configuration = DynamicConfiguration.Create<TavroNetworkHubButtonConfiguration>();
        configuration.LoadFromJsonString(json);
        return configuration;
    }
}
