using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content;

/// <summary>How the game begins.</summary>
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

    /// <summary>Showcases stand alone: the flow would take them for a screen that it does not know, and close them.</summary>
    private static void LoadInitializationScene()
    {
        if (!IsShowcase)
        {
            InitializationSceneLoader.InitializeOnLoad();
        }
    }

    /// <summary>A showcase that needs the clock asks for it: the others leave the network alone.</summary>
    private static void StartClock()
    {
        if (!IsShowcase)
        {
            ValidatedTime.InitializeOnLoad();
        }
    }
}
