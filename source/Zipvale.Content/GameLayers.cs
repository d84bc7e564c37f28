using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content;

/// <summary>The layers, which determine the camera that draws an object.</summary>
internal static class GameLayers
{
    /// <summary>Drawn first, by the main camera: the ground behind a previewed train.</summary>
    public const int Default = 0;

    /// <summary>Flat screens and controls, drawn last.</summary>
    public const int Gui = 5;

    /// <summary>Landscapes behind menus, each with a camera of its own.</summary>
    public const int Landscape = 8;

    /// <summary>Trains in races and menus; the main camera leaves them to cameras of their own.</summary>
    public const int Train = 9;

    /// <summary>The winner on its way from the race to the payoff, drawn by a camera that travels with it.</summary>
    public const int PayoffTrain = 10;

    /// <summary>Ground whose colliders give the height of mirrors.</summary>
    public const int ReflectionRebound = 11;

    /// <summary>Canvases: dialogs and the grown-ups' pages.</summary>
    public const int UI = 12;

    /// <summary>What tints a player's view of the race, drawn by a camera above it.</summary>
    public const int Tints = 20;

    /// <summary>The hub of the other games and its gate, drawn by a camera above all others.</summary>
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
