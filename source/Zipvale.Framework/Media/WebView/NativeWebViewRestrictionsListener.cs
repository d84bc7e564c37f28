using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Explains that the device's browser is switched off, when the device says so. This platform never does.
/// Kept for other games.
/// </summary>
public sealed class NativeWebViewRestrictionsListener : NativeListener
{
    /// <summary>From this version of the system on the switch is in another place.</summary>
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
