using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>The button's pictures. Each texture is a new one, which the caller destroys; null if it is missing or damaged.</content>
public partial class TavroNetworkHubButtonManager
{
    private static ContentProvider? MediaProvider => CoreServices.Get<ICrossPromotionService>()?.MediaProvider;

    /// <param name="key">The code of an app, or the name of a mask or an outline.</param>
    public Texture2D? GetTexture(string key) => LoadPicture(AssetNameOf(key));

    public Texture2D? GetMaskTexture() => LoadPicture(Configuration.OrNull()?.Mask);

    public Texture2D? GetOutlineTexture() => LoadPicture(Configuration.OrNull()?.Outline);

    /// <inheritdoc cref="GetTexture"/>
    public bool IsTextureAvailable(string key) =>
        AssetNameOf(key) is { Length: > 0 } name
        && MediaProvider is { } provider
        && provider.IsAssetAvailable(UriExtensions.BuildAssetUri(name));

    private static string AssetNameOf(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        var isAssetName = key.Length == 0 || key.Contains("mask") || key.Contains("outline");
        return isAssetName ? key : TavroNetworkHubButtonConfiguration.ExpandIconName(key);
    }

    private static Texture2D? LoadPicture(string? name)
    {
        var texture = string.IsNullOrEmpty(name)
            ? null
            : MediaProvider?.GetTextureForRemoteUri(UriExtensions.BuildAssetUri(name));
        if (texture != null && texture.Width == 0)
        {
            Destroy(texture);
            return null;
        }

        return texture;
    }

    private void InitiateDownload(DynamicConfiguration configuration)
    {
        if (MediaProvider is not { } provider || configuration is not TavroNetworkHubButtonConfiguration button)
        {
            return;
        }

        foreach (var uri in button.TextureUris.Distinct())
        {
            provider.Download(uri, null, new ContentProvider.CleanupCacheRequestInfo(TavroNetworkService.Uri));
        }

        // Pictures that an earlier run has cached are already available. The others are downloaded in the background.
        OnDownloadsComplete();
    }

    private void OnDownloadsComplete()
    {
        if (_locationCache.Length > 0)
        {
            ShowHubButton(_locationCache, _parentObject);
        }

        TavroNetworkHubAdService.OnIntialized -= OnDownloadsComplete;
    }
}
