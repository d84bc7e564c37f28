using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Shortcuts for menus, which show the hub button only while they are on top.</summary>
public static class HubButton
{
    public static void ReloadConfiguration() => TavroNetworkHubButtonManager.Instance.Configuration.OrNull()?.Load();

    public static void Show(string location, Transform? parent) =>
        TavroNetworkHubButtonManager.Instance.ShowHubButton(location, parent);

    public static void Remove() => TavroNetworkHubButtonManager.Instance.RemoveTavroNetworkHubButton(clearCache: true);
}
