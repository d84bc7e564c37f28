using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Starts the game itself.</summary>
public sealed class ZipvaleInitializer : GameInitializer
{
    protected override void InitializeGame() { }
}
