namespace Zipvale.Framework;

/// <summary>Opens an app's page in the store.</summary>
public interface IAppDistributor
{
    /// <summary>Raised with true when a store view inside the game opens, with false when it closes.</summary>
    event Action<bool>? StoreViewOpened;

    bool StoreViewActive { get; }

    /// <param name="appIdentifier">The package name.</param>
    /// <param name="parameters">Must contain "utm_campaign", "utm_medium" and "utm_source".</param>
    void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters);

    void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters);

    void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters);
}
