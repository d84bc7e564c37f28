using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Where the pictures and the store pages of the maker's other games are.</summary>
public sealed class TavroNetworkSettings : ModuleSettings
{
    internal string _contentAddress = "";
    internal string _storeAddress = "";

    /// <summary>The address of the content server, with a slash at the end; empty if there is no such server.</summary>
    public static string ContentAddress => Current.OrNull()?._contentAddress ?? "";

    /// <summary>The product page without its query; empty where there is no store.</summary>
    public static string StoreAddress => Current.OrNull()?._storeAddress ?? "";

    private static TavroNetworkSettings? Current => FrameworkSettings.Instance.OrNull()?.Get<TavroNetworkSettings>();
}
