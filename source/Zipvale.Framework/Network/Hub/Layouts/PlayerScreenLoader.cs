using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Refers to the screen on which a hub's film plays.</summary>
public sealed class PlayerScreenLoader : Component
{
    internal UIScreen _currentScreen = null!;

    public UIScreen PlayableScreen => _currentScreen;
}
