/*
 * Applies the configuration's home action, the style's colours and a title to the parts of the
 * header. Configuration and Style ignore null, so earlier values stay. The title is chosen once,
 * on creation, and does not follow a later change of the display's shape.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The title bar of the settings, with the home button.</summary>
public sealed class SettingsHeader : Component, ITUIStylable, ISettingsConfigurable
{
    internal TUIImage? _background;
    internal TUIText? _titleText;
    internal string _landscapeLocalizationKey = "SETTINGS_TITLE_LABEL";
    internal string _portraitLocalizationKey = "SETTINGS_TITLE_LABEL_PORTRAIT";
    internal FlowButtonEffect? _homeButtonFlowEffect;

    public SettingsConfiguration? Configuration
    {
        set
        {
            if (value != null)
            {
                _homeButtonFlowEffect.OrNull()?.Action = value.HomeButtonFlowAction;
            }
        }
    }

    public TUIStyleResource? Style
    {
        set
        {
            if (value != null)
            {
                _background.OrNull()?.Color = value.NeutralColor;
                _titleText.OrNull()?.Color = value.PrimaryColor;
            }
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // A ratio of 9 to 16, about 0.56, counts as portrait. Without a display the comparison
        // with null is false, which selects the landscape title.
        var isPortrait = RepositionToResizeCam.FindDisplay()?.ContentAspectRatio < 1;
        // An empty key leaves the title as it is.
        if ((isPortrait ? _portraitLocalizationKey : _landscapeLocalizationKey) is { Length: > 0 } key)
        {
            _titleText.OrNull()?.SetLocalizationKey(key);
        }
    }
}
