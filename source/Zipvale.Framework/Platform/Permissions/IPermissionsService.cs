namespace Zipvale.Framework;

/// <summary>Checks whether camera and microphone may be used, and requests the permission.</summary>
public interface IPermissionsService
{
    /// <summary>
    /// Raised at every answer, once for each permission that was ever requested; <see cref="IsAllowed"/> returns its
    /// current state.
    /// </summary>
    event Action<Permission>? Updated;

    Permission Camera { get; }

    Permission Microphone { get; }

    bool IsAllowed(Permission permission);

    /// <summary>Requests the permission, unless it is already granted.</summary>
    void Request(Permission permission);
}
