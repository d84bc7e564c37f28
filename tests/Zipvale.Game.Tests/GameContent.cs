using System.Runtime.CompilerServices;
using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Showcases;

namespace Zipvale.Game.Tests;

/// <summary>Every test finds the scenes, templates and data assets that the program finds.</summary>
internal static class GameContent
{
    [ModuleInitializer]
    internal static void Register()
    {
        Resources.RegisterAll(typeof(GameStart).Assembly);
        Resources.RegisterAll(typeof(ShowcaseGame).Assembly);
    }
}
