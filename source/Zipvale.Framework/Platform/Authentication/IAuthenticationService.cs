namespace Zipvale.Framework;

/// <summary>Checks whether this device belongs to the maker's testers. Nothing is unlocked by that.</summary>
public interface IAuthenticationService
{
    /// <summary>The service has checked again.</summary>
    event Action<IAuthenticationService>? Updated;

    bool IsAuthenticated { get; }

    void Refresh();
}
