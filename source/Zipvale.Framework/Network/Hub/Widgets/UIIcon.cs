using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A promoted app's icon with its name. It owns the texture that it shows.</summary>
public class UIIcon : Component
{
    /// <summary>Whether the name is shown on two lines instead of one.</summary>
    internal bool SplitTitle = true;

    /// <summary>Shows the icon. Its parent object contains everything visible, including the name.</summary>
    internal CanvasImage _iconImage = null!;
    internal TappableHubAsset.eType _assetType;
    internal CanvasText? _appNameLine1;
    internal CanvasText? _appNameLine2;
    internal CanvasText? _singleLineAppName;

    protected IconMetadata? _iconMetadata;

    private Texture2D? _shownTexture;

    public event Action<IconMetadata>? ButtonTapped;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_shownTexture);
        _iconImage.OrNull()?.Sprite = null;
    }

    public static Sprite TextureToSprite(Texture2D texture) => texture.SpriteFromTexture();

    public virtual void SetupIcon(
        Texture2D? texture,
        string? storeKey,
        string applNameLine1,
        string applNameLine2,
        string appname,
        string assetName,
        int iconPosition
    )
    {
        EnableUI();
        _iconMetadata = new IconMetadata(texture, storeKey, appname, assetName)
        {
            AppNameLine1 = applNameLine1,
            AppNameLine2 = applNameLine2,
            AppPosition = iconPosition,
        };
        SetupIcon();
    }

    /// <summary>Without a texture, the template's picture and names stay.</summary>
    public virtual void SetupIcon()
    {
        if (_iconMetadata is not { } app || app.IconTexture == null)
        {
            return;
        }

        ShowTexture(app.IconTexture);
        if (!SplitTitle)
        {
            _singleLineAppName.OrNull()?.Text = $"{app.AppNameLine1} {app.AppNameLine2}";
        }
        else if (_appNameLine1 != null && _appNameLine2 != null)
        {
            (_appNameLine1.Text, _appNameLine2.Text) = (app.AppNameLine1, app.AppNameLine2);
        }
    }

    public virtual void EnableUI() => _iconImage.Transform.Parent!.SceneObject.SetActive(true);

    public virtual void DisableUI() => _iconImage.Transform.Parent!.SceneObject.SetActive(false);

    public virtual void ToggleTouch(bool enable) => _iconImage.IsRaycastTarget = enable;

    /// <summary>Reports the tap, unless the app has neither a store page nor an address of its own.</summary>
    public void OnIconClicked()
    {
        if (
            _iconMetadata is { } app
            && (
                app.StoreKey is { Length: > 0 }
                || TavroNetworkCreativesConfiguration.GetAppMetadata(app.AppAcronym) is { Url.Length: > 0 }
            )
        )
        {
            TappableHubAsset.NoteTap(_assetType, app.AppAcronym, app.AppAssetName);
            ButtonTapped?.Invoke(app);
        }
    }

    protected void ShowTexture(Texture2D texture)
    {
        if (_shownTexture != texture)
        {
            Destroy(_shownTexture);
            (_shownTexture, _iconImage.Sprite) = (texture, TextureToSprite(texture));
        }
    }

    /// <summary>The app that a widget of the hub promotes, as reported by the widget's tap event.</summary>
    /// <param name="AppAcronym">The app's code.</param>
    public sealed record IconMetadata(Texture2D? IconTexture, string? StoreKey, string AppAcronym, string AppAssetName)
    {
        public string AppNameLine1 { get; init; } = "";
        public string AppNameLine2 { get; init; } = "";

        /// <summary>Counted from 1.</summary>
        public int AppPosition { get; init; } = 1;
    }
}
