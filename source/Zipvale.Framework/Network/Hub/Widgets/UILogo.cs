using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Shows an app's logo. A tap still reports the app's icon, because the gate shows it. The caller continues to own the
/// icon.
/// </summary>
public class UILogo : UIIcon
{
    private Texture2D? _logoTexture;

    public virtual void SetupIcon(
        Texture2D? iconTexture,
        Texture2D? logoTexture,
        string? storeKey,
        string appname,
        string assetName
    )
    {
        (_iconMetadata, _logoTexture) = (new IconMetadata(iconTexture, storeKey, appname, assetName), logoTexture);
        SetupIcon();
    }

    public override void SetupIcon()
    {
        if (_logoTexture != null)
        {
            ShowTexture(_logoTexture);
        }
    }
}
