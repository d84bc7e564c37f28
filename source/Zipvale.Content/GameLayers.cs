using Zipvale.Engine;

namespace Zipvale.Content;

/// <summary>The layers by which the game's cameras share their work.</summary>
internal static class GameLayers
{
    /// <summary>Flat screens and controls, drawn last.</summary>
    public const int Gui = 5;

    /// <summary>Landscapes behind menus, each with a camera of its own.</summary>
    public const int Landscape = 8;

    public static void Name()
    {
        Layers.Name(Gui, "GUI");
        Layers.Name(Landscape, "Landscape");
    }
}
