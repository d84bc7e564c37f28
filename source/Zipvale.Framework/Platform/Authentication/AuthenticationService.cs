using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>An editor always counts as a tester's device. Kept for other games.</summary>
public sealed class AuthenticationService : IAuthenticationService
{
    public event Action<IAuthenticationService>? Updated;

    public bool IsAuthenticated { get; private set; }

    public void Refresh()
    {
        if (IsAuthenticated != Application.IsEditor)
        {
            IsAuthenticated = Application.IsEditor;
            Listeners.Notify(Updated, this);
        }
    }
}
