using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Startup;

public class ModuleInitializerTests : WorldTest
{
    private readonly List<string> _reports = [];

    private class HornSettings : ModuleSettings;

    private class HornInitializer : ModuleInitializer<HornSettings>
    {
        public bool HasService = true;
        public Exception? Error;
        public int Runs;

        protected override void InitializeModule()
        {
            Runs++;
            if (Error is ApplicationException)
            {
                Fail(Error.Message);
            }

            if (Error is not null)
            {
                throw Error;
            }

            OnSuccess();
        }

        protected override bool IsModuleInitialized() => HasService;
    }

    private HornInitializer Make(params ModuleInitializer?[] dependencies)
    {
        var initializer = DataAsset.Create<HornInitializer>(made => made.Dependencies = [.. dependencies]);
        initializer.Succeeded += _ => _reports.Add("succeeded");
        initializer.Failed += _ => _reports.Add("failed");
        return initializer;
    }

    [Fact]
    public void AModuleStartsOnceAndReportsEachTime()
    {
        var initializer = Make(null, null);
        initializer.Initialize();
        initializer.Initialize();
        Assert.Equal(["succeeded", "succeeded"], _reports);
        Assert.Equal(1, initializer.Runs);
        initializer.HasService = false;
        Assert.False(initializer.IsInitialized);
    }

    [Fact]
    public void DependenciesAreAskedBeforeTheSwitch()
    {
        var first = Make();
        var second = Make(first, null, Make());
        second.Settings.IsEnabled = false;
        first.Initialize();
        second.Initialize();
        first.HasService = false;
        second.Initialize();
        second.Dependencies.Clear();
        second.Initialize();
        Assert.Equal(["succeeded", "failed", "failed", "failed"], _reports);
        Assert.Equal(
            [
                "Warning: DEFAULT: HornInitializer: Uninitialized dependencies (HornInitializer).",
                "Warning: DEFAULT: HornInitializer: Uninitialized dependencies (HornInitializer, HornInitializer).",
                "Warning: DEFAULT: HornInitializer: Module is disabled.",
            ],
            Logged
        );
    }

    [Theory]
    [InlineData("", "Warning: DEFAULT: HornInitializer")]
    [InlineData("No air.", "Warning: DEFAULT: HornInitializer: No air.")]
    public void AFailureNamesItsModule(string reason, string logged)
    {
        var initializer = Make();
        initializer.Error = new ApplicationException(reason);
        initializer.Initialize();
        Assert.Equal(["failed"], _reports);
        Assert.Equal(logged, Assert.Single(Logged));
    }

    [Fact]
    public void SettingsComeFromTheFrameworksAndElseAreDefaults()
    {
        Assert.True(Make().Settings.IsEnabled);
        var settings = DataAsset.Create<HornSettings>();
        var framework = DataAsset.Create<FrameworkSettings>();
        framework.Settings = [null, settings, DataAsset.Create<HornSettings>()];
        Resources.Register("Initialization/FrameworkSettings", () => framework);
        try
        {
            Assert.Same(settings, Make().Settings);
        }
        finally
        {
            EngineObject.DestroyNow(framework);
            Resources.Withdraw("Initialization/FrameworkSettings");
        }
    }

    [Fact]
    public void TemplatesAreCopiedAndEmptySlotsLeftOut()
    {
        var template = new SceneObject("template");
        var copies = InitializerUtility.Instantiate([template, null, template]);
        Assert.Equal(2, copies.Distinct().Count());
        InitializerUtility.KeepAcrossSceneLoads([null, .. copies]);
        Assert.All(copies, copy => Assert.Same(Scenes.Survivors, copy.Scene));
        Assert.Null(InitializerUtility.CreateResourceInstance<SceneObject>("Tests/Missing"));
    }
}
