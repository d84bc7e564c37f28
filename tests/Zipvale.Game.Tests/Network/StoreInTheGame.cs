using Zipvale.Framework;

namespace Zipvale.Game.Tests.Network;

/// <summary>A store that shows its pages in a view over the game, unlike the desktop's store.</summary>
internal sealed class StoreInTheGame : AppDistributor
{
    private bool _isOpen;

    public override bool StoreViewActive => _isOpen;

    public override void OpenProductPage(string appIdentifier, Dictionary<string, object> parameters) => SetOpen(true);

    public override void OpenPreloadedProductPage(string appIdentifier, Dictionary<string, object> parameters) =>
        SetOpen(true);

    public override void PreloadProductPage(string appIdentifier, Dictionary<string, object> parameters) { }

    public void SetOpen(bool isOpen)
    {
        _isOpen = isOpen;
        InvokeStoreViewOpened(isOpen);
    }
}
