using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content;

/// <summary>How the game begins.</summary>
public static class GameStart
{
    public static StartPlan Plan { get; } =
        new(
            "Showcase/TurningCube",
            BeforeFirstScene:
            [
                // Without a tag logger, exceptions that modules report would be lost.
                static () => ConsoleLogger.SetEngineLogger(new ConsoleLogger([], [])),
                UpdateRunner.CreateInstance,
                AnimationPauseHandler.Initialize,
                TweenPauseHandler.Initialize,
            ],
            AfterFirstScene: []
        );
}
