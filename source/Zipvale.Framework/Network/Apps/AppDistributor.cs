using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Base class of the app stores.</summary>
public abstract class AppDistributor : IAppDistributor
{
    private static Action<bool>? s_storeViewOpened;

    public event Action<bool>? StoreViewOpened
    {
        add => s_storeViewOpened += value;
        remove => s_storeViewOpened -= value;
    }

    public virtual bool StoreViewActive => false;

    public abstract void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters);

    public abstract void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters);

    public abstract void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters);

    protected static void InvokeStoreViewOpened(bool isOpening) => s_storeViewOpened?.Invoke(isOpening);

    protected static void OpenUrl(string url) => Browser.Open(url);
}
