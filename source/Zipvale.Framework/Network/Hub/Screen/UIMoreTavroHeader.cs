using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The hub's header. It keeps the template's picture if the server's has not arrived when the hub opens.
/// </summary>
public sealed class UIMoreTavroHeader : Component
{
    internal CanvasImage _headerImage = null!;

    private Texture2D? _texture;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_texture);
    }

    public void SetLocalizedHeader()
    {
        if (
            TavroNetworkHubAdService
                .MediaProvider?.GetTextureForRemoteUri(LocalizedHeaderRequest.HeaderRemoteURL)
                .OrNull() is
            { Width: > 0 } texture
        )
        {
            Destroy(_texture);
            (_texture, _headerImage.Sprite) = (texture, texture.SpriteFromTexture());
        }
    }

    public void ToggleUI(bool show) => _headerImage.IsEnabled = show;
}
