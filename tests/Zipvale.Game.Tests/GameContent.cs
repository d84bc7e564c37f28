using System.Runtime.CompilerServices;
using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Showcases;

namespace Zipvale.Game.Tests;

/// <summary>Registers the program's scenes, templates and data assets for every test.</summary>
internal static class GameContent
{
    [ModuleInitializer]
    internal static void Register()
    {
        Resources.RegisterAll(typeof(GameStart).Assembly);
        Resources.RegisterAll(typeof(ShowcaseGame).Assembly);
    }
}
