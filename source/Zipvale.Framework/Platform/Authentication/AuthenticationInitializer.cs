using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Decides at start-up whether this is a tester's device.</summary>
public sealed class AuthenticationInitializer : ModuleInitializer
{
    internal string InternalAppPackageId = "com.tavro.internal";

    /// <summary>Returns null on a platform without such a service.</summary>
    public IAuthenticationService? CreateService() =>
        Application.IsEditor ? new AuthenticationService()
        : Device.Platform == RuntimePlatform.Android ? new AndroidInternalAppAuthenticationService(InternalAppPackageId)
        : null;

    protected override void InitializeModule()
    {
        var service = CreateService();
        service?.Refresh();
        CoreServices.Set(service);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IAuthenticationService>(out _);
}
