using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Requests permissions from the device, which sends its answers to this object.</summary>
public sealed class Permissions : SingletonComponent<Permissions>
{
    public const string PermissionCallbackGranted = "GRANTED";
    public const string PermissionCallbackDenied = "DENIED";
    public const string PermissionCallbackUnrestricted = "UNRESTRICTED";

    private const string StatusKeySuffix = "_TAVRO_PERMISSION_STATUS";

    private Action? _callbacks;

    /// <summary>Where the system's popup appears, in the units of the GUI camera.</summary>
    public static Bounds NativePopupBounds => new(new Vector3(0.55f, 0.2f, 0), new Vector3(134.995f, 63.15f, 0.5f));

    public static Bounds NativeOkButtonBounds => new(new Vector3(68.2f, -40.4f, 0), new Vector3(67.7f, 22.3f, 0.5f));

    /// <summary>
    /// Returns granted or unknown, because the device does not report whether a permission was ever requested.
    /// </summary>
    public static PermissionStatusType GetDeviceStatus(PermissionMediaType mediaType) =>
        AndroidPermissionsWorker.CheckPermission(mediaType)
            ? PermissionStatusType.Granted
            : PermissionStatusType.Unknown;

    /// <summary>
    /// The answer arrives later, as a message to the scene object named <paramref name="callbackObjectName"/>.
    /// </summary>
    public static void RequestPermission(
        PermissionMediaType mediaType,
        string callbackObjectName,
        string callbackFunctionName
    ) => AndroidPermissionsWorker.RequestPermission(mediaType, callbackObjectName, callbackFunctionName);

    /// <summary>The callback stays registered, and also runs after the answers to all later requests.</summary>
    public void RequestPermission(PermissionMediaType mediaType, Action permissionCallback)
    {
        _callbacks = _callbacks - permissionCallback + permissionCallback;
        RequestPermission(mediaType, SceneObject.Name, nameof(TriggerPermissionCallback));
    }

    public void TriggerPermissionCallback() => Listeners.Notify(_callbacks);

    /// <summary>Returns the status that the program itself has saved, independent of the device's status.</summary>
    public static PermissionStatusType GetTavroStatus(PermissionMediaType mediaType) =>
        (PermissionStatusType)SaveManager.Instance.Load(mediaType + StatusKeySuffix, 0);

    public static void SetTavroStatus(PermissionMediaType mediaType, PermissionStatusType statusType) =>
        SaveManager.Instance.Save(mediaType + StatusKeySuffix, (int)statusType);

    public static bool AreRequiredPermissionsGranted() => AndroidPermissionsWorker.AreRequiredPermissionsGranted();

    /// <summary>Does nothing on Android.</summary>
    public static void GoToPrivacySettings() { }
}
