namespace Zipvale.Framework;

/// <summary>Checks whether camera and microphone may be used, and requests the permission.</summary>
public interface IPermissionsService
{
    /// <summary>
    /// Raised after each answer for every permission requested so far, not only for the answered one.
    /// <see cref="IsAllowed"/> returns the current state.
    /// </summary>
    event Action<Permission>? Updated;

    Permission Camera { get; }

    Permission Microphone { get; }

    bool IsAllowed(Permission permission);

    /// <summary>Requests the permission, unless it is already granted.</summary>
    void Request(Permission permission);
}
