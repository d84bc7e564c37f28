/*
 * Shows an app's icon and banner, and turns a tap into a noted creative tap followed by an event
 * that carries the app's metadata. The overload with textures calls the other one for the metadata
 * and icon, then replaces the banner; the metadata overload alone leaves the banner unchanged.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>An app's icon beside its banner. It owns the banner's texture.</summary>
public sealed class UIBanner : Component
{
    internal CanvasImage _iconImage = null!;
    internal CanvasImage _bannerImage = null!;
    internal TappableHubAsset.eType _assetType;

    private Texture2D? _bannerTextureToAssign;
    private UIIcon.IconMetadata? _iconMetadata;

    public event Action<UIIcon.IconMetadata>? ButtonTapped;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_bannerTextureToAssign);
        _bannerImage.OrNull()?.Sprite = null;
    }

    public static Sprite SpriteFormTexture(Texture2D texture) => texture.SpriteFromTexture();

    public void SetupBanner(Texture2D icon, Texture2D banner, string? storeKey, string bannerName, string assetName)
    {
        SetupBanner(new UIIcon.IconMetadata(icon, storeKey, bannerName, assetName));
        // Setting up again with the same banner must not destroy the texture that is still on
        // show.
        if (_bannerTextureToAssign != banner)
        {
            Destroy(_bannerTextureToAssign);
            (_bannerTextureToAssign, _bannerImage.Sprite) = (banner, SpriteFormTexture(banner));
        }
    }

    public void SetupBanner(UIIcon.IconMetadata metadata) =>
        (_iconMetadata, _iconImage.Sprite) = (metadata, metadata.IconTexture.OrNull()?.SpriteFromTexture());

    public void OnIconClicked()
    {
        // Before the first set-up there is no metadata, so a tap does nothing.
        if (_iconMetadata is { } app)
        {
            TappableHubAsset.NoteTap(_assetType, app.AppAcronym, app.AppAssetName);
            ButtonTapped?.Invoke(app);
        }
    }
}
