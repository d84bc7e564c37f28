using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content;

/// <summary>The layers, which determine the camera that draws an object.</summary>
internal static class GameLayers
{
    /// <summary>
    /// In menus, the backgrounds and cards that the main camera draws. In races, everything that water mirrors.
    /// </summary>
    public const int Default = 0;

    /// <summary>Flat screens and controls, drawn by the GUI camera.</summary>
    public const int Gui = 5;

    /// <summary>
    /// Landscapes behind menus, each with a camera of its own. In races, the parts of the land that water does not
    /// mirror.
    /// </summary>
    public const int Landscape = 8;

    /// <summary>Trains in races and menus; the main camera leaves them to other cameras.</summary>
    public const int Train = 9;

    /// <summary>The winner on its way from the race to the payoff, drawn by a camera that travels with it.</summary>
    public const int PayoffTrain = 10;

    /// <summary>Water and ice that mirror the scene, with the colliders by which cameras find them.</summary>
    public const int ReflectionRebound = 11;

    /// <summary>Not used: canvases are on <see cref="Gui"/> or <see cref="Hub"/>.</summary>
    public const int UI = 12;

    /// <summary>Tints over a player's view of the race, drawn by a separate camera on top.</summary>
    public const int Tints = 20;

    /// <summary>The hub of the other games and its gate, drawn by a camera of its own in front of the game.</summary>
    public const int Hub = TavroNetworkHubInitializer.Layer;

    public static void Name()
    {
        Layers.Name(Hub, TavroNetworkHubInitializer.LayerName);
        Layers.Name(Train, "Train");
        Layers.Name(PayoffTrain, "PayoffTrain");
        Layers.Name(ReflectionRebound, "ReflectionRebound");
        Layers.Name(UI, "UI");
        Layers.Name(Tints, "Tints");
        Layers.Name(Gui, "GUI");
        Layers.Name(Landscape, "Landscape");
    }
}
