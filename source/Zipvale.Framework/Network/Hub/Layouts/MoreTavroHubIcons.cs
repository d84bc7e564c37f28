using System.Collections;
using Zipvale.Engine;
using AppMetadata = Zipvale.Framework.TavroNetworkCreativesConfiguration.AppMetadata;

namespace Zipvale.Framework;

/// <summary>
/// Shows the icons of all apps of a campaign. The icons were downloaded at the start; an app whose icon is missing is
/// left out.
/// </summary>
public sealed class MoreTavroHubIcons : MoreTavroView
{
    internal UIIcon _template = null!;
    internal Transform _iconsContainer = null!;
    internal eIconSize _iconSize;

    /// <summary>The pictures that are decoded but not yet assigned to an icon, by app code.</summary>
    private readonly Dictionary<string, (Texture2D Texture, string AssetName)> _pictures = [];
    private List<AppMetadata> _apps = [];
    private bool _isBuilt;

    public enum eIconSize
    {
        SMALL = 0,
        LARGE = 1,
    }

    public eIconSize IconSize => _iconSize;

    /// <summary>Reports at once: success if at least one icon is intact, otherwise failure.</summary>
    public override void CachedAd(TavroNetworkHubAdService.CachedAd cachedAd)
    {
        base.CachedAd(cachedAd);
        _apps =
        [
            .. cachedAd
                .CurrentServingRequest.Apps.Select(TavroNetworkCreativesConfiguration.GetAppMetadata)
                .OfType<AppMetadata>(),
        ];
        if (_apps.Exists(TryDecode))
        {
            Routines.Start(DecodeAhead());
            CacheSuccess();
        }
        else
        {
            CacheFailed();
        }
    }

    public override void CreateLayout(TavroNetworkHubAdService.CachedAd cachedAd)
    {
        _isBuilt = true;
        foreach (var (index, app) in _apps.Index())
        {
            if (TryDecode(app) && _pictures.Remove(app.Name, out var picture))
            {
                var icon = SceneObject.Copy(_template, _iconsContainer);
                icon.ButtonTapped += OnButtonClicked;
                icon.SetupIcon(
                    picture.Texture,
                    app.StoreKey,
                    app.AppNameLine1,
                    app.AppNameLine2,
                    app.Name,
                    picture.AssetName,
                    index + 1
                );
                UserActivity.CreativesDisplayed(app.Name, picture.AssetName, clearCreativesList: false);
            }
        }
    }

    internal override void Release()
    {
        base.Release();
        foreach (var (texture, _) in _pictures.Values)
        {
            Destroy(texture);
        }

        _pictures.Clear();
    }

    /// <summary>Decodes one icon per frame, so that little is left to do when the hub opens.</summary>
    private IEnumerator DecodeAhead()
    {
        foreach (var app in _apps)
        {
            yield return null;
            if (_isBuilt || CachedAdvertisement is null)
            {
                yield break;
            }

            TryDecode(app);
        }
    }

    private bool TryDecode(AppMetadata app) =>
        _pictures.ContainsKey(app.Name)
        || (
            LoadPicture(PickAddress(app.IconURIInfo)).OrNull() is { } texture
            && _pictures.TryAdd(app.Name, (texture, app.IconURI!))
        );
}
