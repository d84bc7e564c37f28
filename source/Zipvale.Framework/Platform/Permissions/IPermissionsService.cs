namespace Zipvale.Framework;

/// <summary>Checks whether camera and microphone may be used, and requests the permission.</summary>
public interface IPermissionsService
{
    /// <summary>The person has answered, with yes or no: <see cref="IsAllowed"/> says which.</summary>
    event Action<Permission>? Updated;

    Permission Camera { get; }

    Permission Microphone { get; }

    bool IsAllowed(Permission permission);

    /// <summary>Nothing happens when it is allowed already.</summary>
    void Request(Permission permission);
}
