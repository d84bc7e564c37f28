using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content;

/// <summary>The start plan of the game: what runs before and after its first scene.</summary>
public static class GameStart
{
    public static StartPlan Plan { get; } =
        new(
            "Initialization",
            BeforeFirstScene:
            [
                // Without a tag logger, exceptions that modules report would be lost.
                static () => ConsoleLogger.SetEngineLogger(new ConsoleLogger([], [])),
                GameLayers.Name,
                UpdateRunner.CreateInstance,
                AnimationPauseHandler.Initialize,
                TweenPauseHandler.Initialize,
                TUIInitializer.OnApplicationLaunch,
                AgeGateInitializer.OnApplicationLaunch,
                LoadInitializationScene,
            ],
            AfterFirstScene: [SyncAddressableAssets.Initialize, StartClock]
        );

    private static bool IsShowcase => Scenes.Active.Name.StartsWith("Showcase/", StringComparison.Ordinal);

    /// <summary>
    /// Loads the scene that starts the modules, in case the program begins with another one. Showcases do without it,
    /// because the flow would close them as unknown screens.
    /// </summary>
    private static void LoadInitializationScene()
    {
        if (!IsShowcase)
        {
            InitializationSceneLoader.InitializeOnLoad();
        }
    }

    /// <summary>Starts the trusted clock. Showcases start it themselves if they need it.</summary>
    private static void StartClock()
    {
        if (!IsShowcase)
        {
            ValidatedTime.InitializeOnLoad();
        }
    }
}
