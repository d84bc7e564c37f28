using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Checks and requests the permissions through <see cref="Permissions"/>.</summary>
public sealed class PermissionsService : IPermissionsService
{
    public event Action<Permission>? Updated;

    public Permission Camera { get; } = new("Permission.Camera");

    public Permission Microphone { get; } = new("Permission.Microphone");

    public bool IsAllowed(Permission permission) =>
        MediaTypeOf(permission) is { } type && Permissions.GetDeviceStatus(type) == PermissionStatusType.Granted;

    public void Request(Permission permission)
    {
        if (MediaTypeOf(permission) is { } type && !IsAllowed(permission))
        {
            Permissions.Instance.RequestPermission(type, permission == Camera ? OnCameraAnswer : OnMicrophoneAnswer);
        }
    }

    private PermissionMediaType? MediaTypeOf(Permission permission)
    {
        ArgumentNullException.ThrowIfNull(permission);
        return permission == Camera ? PermissionMediaType.Camera
            : permission == Microphone ? PermissionMediaType.Mic
            : null;
    }

    private void OnCameraAnswer() => Listeners.Notify(Updated, Camera);

    private void OnMicrophoneAnswer() => Listeners.Notify(Updated, Microphone);
}
