using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A device is a tester's when the maker's internal test app is installed on it.</summary>
public sealed class AndroidInternalAppAuthenticationService(string internalAppPackageId) : IAuthenticationService
{
    public event Action<IAuthenticationService>? Updated;

    public bool IsAuthenticated { get; private set; }

    public void Refresh()
    {
        IsAuthenticated = AndroidAppSecurity.InstalledPackages?.Contains(internalAppPackageId) ?? IsAuthenticated;
        Listeners.Notify(Updated, this);
    }
}
