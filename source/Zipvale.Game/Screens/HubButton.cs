using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// The hub button as menus use it: shown while the menu is on top, and removed for good when it is not.
/// </summary>
public static class HubButton
{
    public static void ReloadConfiguration() => TavroNetworkHubButtonManager.Instance.Configuration.OrNull()?.Load();

    public static void Show(string location, Transform? parent) =>
        TavroNetworkHubButtonManager.Instance.ShowHubButton(location, parent);

    public static void Remove() => TavroNetworkHubButtonManager.Instance.RemoveTavroNetworkHubButton(clearCache: true);
}
