using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Shows a dialog when the device reports that its browser is restricted. This platform never reports it.
/// Kept for other games.
/// </summary>
public sealed class NativeWebViewRestrictionsListener : NativeListener
{
    /// <summary>The first version of the system in which the setting is in a different place.</summary>
    private const int ScreenTimeVersion = 12;

    public static void Initialize()
    {
        if (!Application.IsEditor)
        {
            RegisterListener<NativeWebViewRestrictionsListener>();
        }
    }

    public static void RegisterHandler(string name) => _RegisterSafariRestrictedHandlerObject(name);

    public void SafariRestrictedMessage(string? value) =>
        BuildDialogBox(
            NetworkReachabilityDialog.LocalizationKeys.DialogConfirmButton,
            CoreServices.Get<IPlatformService>()?.Version?.Major >= ScreenTimeVersion
                ? "SETTINGS_SAFARI_RESTRICTED_FW_12"
                : "SETTINGS_SAFARI_RESTRICTED"
        );

    private static void _RegisterSafariRestrictedHandlerObject(string objectName) { }
}
