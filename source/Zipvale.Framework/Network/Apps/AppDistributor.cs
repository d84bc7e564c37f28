/*
 * Gives app stores a common event for their store view and a way to open an address in the
 * browser. Subclasses supply the product pages and announce the view through
 * InvokeStoreViewOpened.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Base class of the app stores.</summary>
public abstract class AppDistributor : IAppDistributor
{
    /// <summary>
    /// Static behind an instance event: a listener added on one distributor also hears of views
    /// opened by another, and is dropped when the world is emptied.
    /// </summary>
    private static Action<bool>? s_storeViewOpened;

    static AppDistributor() => Application.WorldEmptied += static () => s_storeViewOpened = null;

    public event Action<bool>? StoreViewOpened
    {
        add => s_storeViewOpened += value;
        remove => s_storeViewOpened -= value;
    }

    public virtual bool StoreViewActive => false;

    public abstract void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters);

    public abstract void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters);

    public abstract void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters);

    protected static void InvokeStoreViewOpened(bool isOpening) => Listeners.Notify(s_storeViewOpened, isOpening);

    protected static void OpenUrl(string url) => Browser.Open(url);
}
