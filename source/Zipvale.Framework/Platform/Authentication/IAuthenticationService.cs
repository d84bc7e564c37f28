namespace Zipvale.Framework;

/// <summary>
/// Checks whether this device belongs to the maker's testers. Such a device can get a different configuration, and its
/// analytics are kept apart.
/// </summary>
public interface IAuthenticationService
{
    /// <summary>Raised after a check whose result may have changed.</summary>
    event Action<IAuthenticationService>? Updated;

    bool IsAuthenticated { get; }

    void Refresh();
}
