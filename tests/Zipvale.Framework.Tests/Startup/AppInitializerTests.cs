using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Startup;

public sealed class AppInitializerTests : WorldTest
{
    private readonly List<string> _recorded = [];
    private int _frame;
    private EngineObject? _game;

    public AppInitializerTests() => AppInitializer.Initialized += OnInitialized;

    /// <summary>
    /// Each letter is a module: "o" reports success at once, "l" late and "a" twice; "f" fails, and "h" fails and halts
    /// the start; "s" shows the start-up screen. A space is a missing module.
    /// </summary>
    [Theory]
    [InlineData("", "game 1, done 1")]
    [InlineData("ooo", "o 1, o 2, o 3, game 4, done 4")]
    [InlineData("o o", "o 1, o 3, game 4, done 4")]
    [InlineData("lo", "l 1, o 5, game 6, done 6")]
    [InlineData("alo", "a 1, l 2, o 5, game 6, done 6")]
    [InlineData("fo", "f 1, o 2, game 3, done 3")]
    [InlineData("oho", "o 1, h 2")]
    public void ModulesStartOneAFrameAndThenTheGame(string modules, string expected)
    {
        UseGame(true);
        Start(modules);
        Assert.Equal(expected, string.Join(", ", _recorded));
        Assert.Equal(modules.Contains('h') ? "The game cannot go on: Module: broken" : null, Application.Failure);
    }

    [Fact]
    public void WithoutAGameTheStartGoesOnWithAWarning()
    {
        UseGame(false);
        Start("");
        Assert.Equal(["done 1"], _recorded);
        Assert.Equal(
            "Warning: DEFAULT: Missing GameInitializer (\"Resources/Initialization/GameInitializer\").",
            Assert.Single(Logged)
        );
    }

    [Fact]
    public void TheStartupScreenStaysUntilEverythingHasStarted()
    {
        UseGame(true);
        AppInitializer.Show(new SceneObject("Screen").AddComponent<InitializationScreen>());
        Assert.NotNull(SceneObject.Find("Screen(Copy)"));
        Start("");
        Assert.Null(SceneObject.Find("Screen(Copy)"));
    }

    [Theory]
    [InlineData("soo", "1, 4")]
    [InlineData("ooso", "1, 3, 5")]
    public void TheFrameInWhichTheStartupScreenAppearsIsDrawn(string modules, string drawn)
    {
        UseGame(true);
        new SceneObject("Camera", typeof(Camera));
        var frames = new List<int>();
        Camera.BeforeDraw += Note;
        Start(modules);
        Camera.BeforeDraw -= Note;
        Assert.Equal(drawn, string.Join(", ", frames.Where(frame => frame <= modules.Length + 1)));

        void Note(Camera camera) => frames.Add(_frame);
    }

    [Fact]
    public void AGameThatCannotStartEndsWithTheReason()
    {
        UseGame(true);
        ((Game)_game!).MissingFile = "DataAssets/Levels";
        Start("");
        Assert.Equal("DataAssets/Levels is missing or damaged, and the game needs it.", Application.Failure);
        Assert.True(Application.IsQuitRequested);
    }

    [Theory]
    [InlineData(false, null)]
    [InlineData(true, "The game cannot go on: broken")]
    public void AnActionThatThrowsAfterTheStartEndsTheProgramOnlyIfNoScreenWouldOpen(bool hasFlow, string? failure)
    {
        UseGame(true);
        if (hasFlow)
        {
            _ = FlowManager.Instance;
        }

        new SceneObject("Start").AddComponent<AppInitializer>(static initializer =>
            initializer._postInitializationActions = [DataAsset.Create<BrokenAction>()]
        );
        Frames(2);
        AppInitializer.Initialized -= OnInitialized;
        EngineObject.DestroyNow(_game);
        Assert.Equal((1, failure), (_recorded.Count, Application.Failure));
        Assert.Contains(Logged, static line => line.StartsWith("Exception"));
    }

    private void OnInitialized() => _recorded.Add($"done {_frame}");

    private void Start(string modules)
    {
        new SceneObject("Start").AddComponent<AppInitializer>(initializer =>
            initializer._moduleInitializers = [
                .. modules.Select(kind =>
                    kind == ' '
                        ? null
                        : DataAsset.Create<Module>(module =>
                            (module.Test, module.Kind, module._haltOnFailure) = (this, kind, kind == 'h')
                        )
                ),
            ]
        );
        for (_frame = 1; _frame <= 8; _frame++)
        {
            Frame();
        }

        AppInitializer.Initialized -= OnInitialized;
        EngineObject.DestroyNow(_game);
    }

    /// <summary>Registers the game's initializer, or an asset of another type in its place.</summary>
    private void UseGame(bool isThere)
    {
        _game = isThere ? DataAsset.Create<Game>(game => game.Test = this) : new TextAsset("no game");
        Resources.Register("Initialization/GameInitializer", () => _game);
    }

    private sealed class Game : GameInitializer
    {
        public AppInitializerTests Test = null!;

        public string? MissingFile;

        protected override void InitializeGame()
        {
            Test._recorded.Add($"game {Test._frame}");
            if (MissingFile is not null)
            {
                throw new MissingResourceException(MissingFile);
            }
        }
    }

    private sealed class Module : ModuleInitializer
    {
        public AppInitializerTests Test = null!;
        public char Kind;

        protected override void InitializeModule()
        {
            Test._recorded.Add($"{Kind} {Test._frame}");
            switch (Kind)
            {
                case 'l':
                    DelayCall.ByOneFrame(() => DelayCall.ByOneFrame(OnSuccess));
                    break;
                case 'a':
                    OnSuccess();
                    DelayCall.ByOneFrame(OnSuccess);
                    break;
                case 'f':
                case 'h':
                    Fail("broken");
                    break;
                case 's':
                    AppInitializer.Show(new SceneObject("Screen").AddComponent<InitializationScreen>());
                    OnSuccess();
                    break;
                default:
                    OnSuccess();
                    break;
            }
        }

        protected override bool IsModuleInitialized() => true;
    }

    private sealed class BrokenAction : ScriptableAction
    {
        public override void Invoke() => throw new InvalidOperationException("broken");
    }
}
