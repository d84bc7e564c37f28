/*
 * Runs the game's initializer on a clock that moves by itself, and checks the benchmark, the
 * device tier and the end after an error. The constructor first destroys the services object,
 * prewarms the save manager and installs the clock, then lets the initializer's Succeeded event
 * feed a counter. The start tests call Initialize and step frames by hand until the counter or the
 * quit request changes. The other two tests check the takeover of an old language setting, with a
 * small account class that records what is saved, and the project's metadata.
 */
using Zipvale.Content.Start;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Start;

public class GameStartTests : GameTest
{
    private readonly SteppedClock _clock = new();
    private readonly GameInitializer _game = Resources.Load<GameInitializer>("Initialization/GameInitializer")!;
    private int _successes;

    public GameStartTests()
    {
        EngineObject.DestroyNow(Services.SceneObject);
        SaveManager.PrewarmInstance();
        Time.Clock = _clock;
        _game.Succeeded += _ => _successes++;
    }

    [Fact]
    public void TheFirstStartMeasuresTheDeviceAndTheNextOnesDoNot()
    {
        // The first start is still measuring when Initialize returns, so the application services
        // do not exist yet. The loop gives it at most 200 frames, and the count below fails if
        // that was not enough.
        _game.Initialize();
        Assert.True(ApplicationServices.IsInstanceNull);
        for (var i = 0; i < 200 && _successes == 0; i++)
        {
            Frame();
        }

        Assert.Equal(1, _successes);
        Assert.Equal(1, BenchmarkStatistics.BenchmarkCount);
        Assert.InRange(BenchmarkStatistics.RenderScore, 1, 1000);
        Assert.InRange(BenchmarkStatistics.LoadScore, 0, 999);
        Assert.Equal(TierService.eDeviceTier.HIGH, Services.TierService.CurrentTier);
        Frames(2);
        Assert.Null(Scenes.Find(Benchmark.SCENE_NAME));

        // Without its services the game has to start again, but the earlier measurement still
        // counts. The second success therefore comes inside Initialize, with no frame in between.
        EngineObject.DestroyNow(Services.SceneObject);
        _game.Initialize();
        Assert.Equal(2, _successes);
        Assert.False(ApplicationServices.IsInstanceNull);
        Assert.Null(Scenes.Find(Benchmark.SCENE_NAME));
    }

    [Fact]
    public void AnErrorAfterTheMeasurementEndsTheGameWithItsReason()
    {
        // Break throws while the success is being announced, which is after the measurement. Its
        // message must end up behind the fixed opening words of the failure text.
        _game.Succeeded += Break;
        _game.Initialize();
        for (var i = 0; i < 200 && !Application.IsQuitRequested; i++)
        {
            Frame();
        }

        // Taking Break off before the assertion keeps it from staying on the initializer when the
        // assertion fails.
        _game.Succeeded -= Break;
        Assert.Equal("The game cannot go on: no screens.", Application.Failure);

        static void Break(ScriptableInitializer game) => throw new InvalidOperationException("no screens.");
    }

    [Fact]
    public void ADeviceThatCannotLoadIsWeak()
    {
        // If an earlier test had loaded these models, there would be no loading time to measure.
        Resources.Unload(Resources.Load<SceneObject>(BenchmarkProps.Village)!);
        Resources.Unload(Resources.Load<SceneObject>("Models/Scenery/House1")!);
        // Each read of the timer now adds 2 seconds instead of 10 milliseconds, so any loading
        // appears to take seconds.
        _clock.Step = TimeSpan.FromSeconds(2);
        _game.Initialize();
        Frames(5);
        Assert.Equal(1, _successes);
        Assert.Equal((int.MaxValue, -1), (BenchmarkStatistics.LoadScore, BenchmarkStatistics.RenderScore));
        Assert.Equal(TierService.eDeviceTier.LOW, Services.TierService.CurrentTier);
    }

    /// <summary>
    /// Starting from "en", 14 switches to "fr", removes the preference and saves -1 to the account.
    /// 42 changes nothing. 50 removes the preference but leaves both the locale and the account
    /// alone.
    /// </summary>
    [Theory]
    [InlineData(14, "fr", false)]
    [InlineData(42, "en", true)]
    [InlineData(50, "en", false)]
    public void TheLanguageOfAnOldVersionIsTakenOver(int language, string locale, bool isKept)
    {
        var localization = new LocalizationService([]);
        localization.Locale = Locale.Parse("en");
        CoreServices.Set<ILocalizationService>(localization);
        var account = new Account();
        CoreServices.Set<ICloudSaving>(account);
        Preferences.SetInt("LOCALIZATION_LANGUAGE", language);
        LocaleUpdateInitializer.SetLocaleUponVersionUpdate();
        Assert.Equal(locale, localization.Locale!.ID);
        Assert.Equal(isKept, Preferences.Has("LOCALIZATION_LANGUAGE"));
        // The account must forget the old language too, or restoring it would bring the language back.
        Assert.Equal(locale == "en" ? null : -1, account.Language);
    }

    [Fact]
    public void TheProgramKnowsItsCodeAndItsModules()
    {
        Assert.Equal("ZVL", TavroProjectSettings.ProjectShortCode);
        Assert.Equal(Application.Version, ProjectMetadata.Instance!.GetModuleMetadata("com.tavro.settings")!.Version);
    }

    private sealed class Account : ICloudSaving
    {
        public event Action? ReadComplete
        {
            add { }
            remove { }
        }

        public int? Language { get; private set; }

        /// <summary>
        /// Records the value saved under the old language key and ignores other keys. Language
        /// stays null until such a save, which tells "nothing saved" from a saved -1.
        /// </summary>
        public void Save(string key, int value, bool isEncrypted) =>
            Language = key == LocaleUpdateInitializer.OLD_SAVE_LANG_KEY ? value : Language;

        public void Save(string key, float value, bool isEncrypted) { }

        public void Save(string key, string value, bool isEncrypted) { }

        public void ValidateUser(Action<bool>? onComplete) { }
    }

    /// <summary>
    /// Every read of the timer advances it a little, so that nothing here waits. Meanwhile the time of day is set back.
    /// </summary>
    private sealed class SteppedClock : TimeProvider
    {
        private static readonly DateTimeOffset s_noon = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

        private long _ticks;

        public TimeSpan Step { get; set; } = TimeSpan.FromMilliseconds(10);

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;

        /// <summary>
        /// Runs backwards as the timer advances, so a duration taken from the time of day would
        /// come out negative.
        /// </summary>
        public override DateTimeOffset GetUtcNow() => s_noon.AddTicks(-_ticks);

        public override long GetTimestamp() => _ticks += Step.Ticks;
    }
}
