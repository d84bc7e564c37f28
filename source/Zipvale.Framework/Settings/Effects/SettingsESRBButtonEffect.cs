/*
 * Makes the logo's visibility, tap and address follow the current configuration's ESRBLogo. The
 * logo is read again at each use, so a tap follows the latest configuration, whereas visibility is
 * set only on creation.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The rating board's logo in the settings, as the configuration describes it.</summary>
public sealed class SettingsESRBButtonEffect : UrlAltPopupButtonEffect
{
    protected override string Title => "";

    protected override string Text => "";

    private static ExternalLogo Logo => SettingsInitializer.Configuration.OrNull()?.ESRBLogo ?? default;

    protected override void OnCreate()
    {
        base.OnCreate();
        SceneObject.SetActive(Logo.Show);
    }

    protected override void OnButtonReleased(ITUIButton button)
    {
        if (Logo.CanTap)
        {
            // Must precede the base call, which reads the flag to choose between gate and direct
            // opening.
            _useAgeGate = Logo.UseAgeGate;
            base.OnButtonReleased(button);
        }
    }

    protected override void OpenUrl(string url, bool useNativeView) => base.OpenUrl(Logo.Url, useNativeView);
}
