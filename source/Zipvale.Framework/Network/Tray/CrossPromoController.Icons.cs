using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The pictures of the listed apps, and one item for each app whose icon is available.</summary>
public sealed partial class CrossPromoController
{
    internal const string ItemTemplatePath = "Prefabs/CrossPromo/CrossPromoScrollDataItem";

    /// <summary>
    /// By app code, in the order of their creation. An item without an icon is destroyed, but its entry stays.
    /// </summary>
    private readonly OrderedDictionary<string, CrossPromoItem> _crossPromoItems = [];

    /// <summary>By address: a picture is decoded once, however often the tray opens.</summary>
    private readonly Dictionary<string, Texture2D> _textures = [];

    private int _picturesBeingDecoded;
    private bool _trayHasContent;

    public bool TrayHasContent =>
        _trayHasContent || CrossPromoDrawer.CurrentConfiguration.OrNull() is not { HideTrayIfNoContent: true };

    private static ContentProvider? MediaProvider => CoreServices.Get<ICrossPromotionService>()?.MediaProvider;

    private ScrollData? ScrollData =>
        _scrollItemController.ScrollData.OrNull() ?? _scrollItemController.InitialScrollData;

    /// <summary>Whether <see cref="DecodeAhead"/> is still at work.</summary>
    internal bool IsDecoding => _picturesBeingDecoded > 0;

    /// <summary>Updates the icons, and closes a tray that has none, or opens one that was waiting for them.</summary>
    public void DownloadTextures()
    {
        var wasEmpty = UpdateIcons();
        if (IsActive && !TrayHasContent)
        {
            CloseAutomatically(eState.HIDE_WITHOUT_TRAY_BUTTON);
        }
        else if (IsActive && wasEmpty)
        {
            OnFirstContent();
        }
    }

    /// <summary>
    /// Requests all pictures, and shows those that are already cached. The others are shown by a later call. Returns
    /// whether the tray had no content before.
    /// </summary>
    private bool UpdateIcons()
    {
        foreach (var uri in Configuration.GetRemoteTextureUris())
        {
            MediaProvider?.Download(uri, null, new ContentProvider.CleanupCacheRequestInfo(TavroNetworkService.Uri));
        }

        // A connection may come back in the middle of a race, where building and decoding would cause a stutter.
        return (IsActive || IsInValidView) && OnDownloadComplete(Configuration);
    }

    /// <summary>Decodes the cached pictures on worker threads, so that the first opening need not.</summary>
    internal void DecodeAhead()
    {
        foreach (var uri in Configuration.GetRemoteTextureUris().Distinct())
        {
            if (!_textures.ContainsKey(uri) && Uri.IsWellFormedUriString(uri, UriKind.Absolute))
            {
                _picturesBeingDecoded++;
                ContentProvider.LoadCachedTexture(uri, texture => OnDecoded(uri, texture));
            }
        }
    }

    private void OnDecoded(string uri, Texture2D texture)
    {
        _picturesBeingDecoded--;
        if (IsDestroyed || texture.Width == 0 || !_textures.TryAdd(uri, texture))
        {
            Destroy(texture);
        }
    }

    private bool OnDownloadComplete(CrossPromoConfiguration config)
    {
        config.Load();
        config.SaveAppCycleSettings();
        UpdateScrollData(config);
        var hadContent = TrayHasContent;
        List<string> displayed = [.. config.AppDetails.Keys.Where(app => TryShowIcon(app, config))];
        _trayHasContent = displayed.Count > 0;
        _crossPromoUI.SetHasContent(TrayHasContent);
        LayOutRow();
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.NbIconsDisplayed, $"{displayed.Count}");
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.ListIconsDisplayed, string.Join(',', displayed));
        return !hadContent;
    }

    private void OnFirstContent()
    {
        var state = CurrentState;
        if (state != eState.SHOW)
        {
            EvaluateStartState(CurrentLocation!);
        }

        // While there was no content, entering these states showed nothing. Enter the state again.
        if (CurrentState == state && state is eState.SHOW or eState.HIDE_WITH_TRAY_BUTTON)
        {
            ChangeState(state, forceChange: true);
        }
    }

    /// <summary>Creates missing items, and deactivates those of apps that are no longer listed.</summary>
    private void UpdateScrollData(CrossPromoConfiguration config)
    {
        if (ScrollData.OrNull() is not { } scrollData)
        {
            return;
        }

        foreach (var app in config.AppDetails.Keys)
        {
            if (
                _crossPromoItems.GetValueOrDefault(app).OrNull() is not { } item
                || !item.ParentScrollDataItem!.IsEnabled
            )
            {
                OnItemsChanging();
                _crossPromoItems[app] = CreateItem(app, scrollData);
            }
        }

        foreach (var (app, item) in _crossPromoItems)
        {
            var isListed = config[app] is not null;
            if (item != null && item.ParentScrollDataItem!.SceneObject.IsActiveSelf != isListed)
            {
                OnItemsChanging();
                item.ParentScrollDataItem.SceneObject.SetActive(isListed);
            }
        }
    }

    private CrossPromoItem CreateItem(string app, ScrollData scrollData)
    {
        var entry = SceneObject.Copy(Resources.Require<ScrollDataItem>(ItemTemplatePath), scrollData.Transform);
        entry.ItemID = app;
        entry.Transform.LocalScale = Vector3.One;
        var item = entry.SceneObject.GetComponentInChildren<CrossPromoItem>(includeInactive: true)!;
        item.ButtonFired += OnIconItemFired;

        // The scroller activates the item once the item has an icon and a position.
        item.SceneObject.SetActive(false);
        return item;
    }

    /// <summary>
    /// Shows an app's icon, and returns whether there is one. An item without an icon is destroyed, because it would be
    /// an empty frame.
    /// </summary>
    private bool TryShowIcon(string app, CrossPromoConfiguration config)
    {
        if (_crossPromoItems.GetValueOrDefault(app).OrNull() is not { } item)
        {
            return false;
        }

        var data = config[app]!;
        data.CalculateWeightedCreative();
        if (GetTexture(data.TrayIconImagePath).OrNull() is not { } icon)
        {
            OnItemsChanging();
            item.ParentScrollDataItem!.IsEnabled = false;
            Destroy(item.ParentScrollDataItem.SceneObject);
            return false;
        }

        item.SetStore(data.StoreKey ?? "");
        item.SetTextures(icon, GetTexture(config.MaskImagePath), GetTexture(config.HighlightImagePath));
        return true;
    }

    /// <summary>
    /// Clears the scroller before the list changes, so that the icons that it has borrowed return to their items.
    /// </summary>
    private void OnItemsChanging()
    {
        _isRowOutdated = true;
        _scrollItemController.ClearScrollController();
    }

    /// <summary>Null for a picture that is not cached, or is damaged.</summary>
    private Texture2D? GetTexture(string? path)
    {
        if (string.IsNullOrEmpty(path))
        {
            return null;
        }

        var uri = UriExtensions.BuildAssetUri(path);
        if (_textures.TryGetValue(uri, out var known))
        {
            return known;
        }

        var texture = MediaProvider?.GetTextureForUri(uri);
        if (texture != null && texture.Width > 0)
        {
            return _textures[uri] = texture;
        }

        Destroy(texture);
        return null;
    }

    private void DestroyTextures()
    {
        foreach (var texture in _textures.Values)
        {
            Destroy(texture);
        }

        _textures.Clear();
    }
}
