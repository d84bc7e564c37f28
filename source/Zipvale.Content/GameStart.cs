using Zipvale.Engine;

namespace Zipvale.Content;

/// <summary>How the game begins.</summary>
public static class GameStart
{
    public static StartPlan Plan { get; } = new("Showcase/TurningCube", [], []);
}
