/*
 * Chooses the hardware service for the platform, registers it with the core services and passes
 * the settings to the first display. InitializeModule configures that display once directly, and
 * again through PrimaryDisplayChanged whenever another one takes its place. The service lives
 * until the world is emptied, when Withdraw disposes it.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Registers the devices of this machine at start-up, and configures its display.</summary>
public sealed class HardwareInitializer : ModuleInitializer<HardwareSettings>
{
    /// <summary>Returns null on a platform without such a service.</summary>
    public static HardwareService? CreateService(IPermissionsService permissions)
    {
        ArgumentNullException.ThrowIfNull(permissions);
        // The editor arm ignores the platform and comes first, so the editor gets the generic
        // service even where the platform reads as Android or iPhone.
        return Device.Platform switch
        {
            _ when Application.IsEditor => new HardwareService(permissions),
            RuntimePlatform.Android => new AndroidHardwareService(permissions),
            RuntimePlatform.IPhone => new iOSHardwareService(permissions),
            _ => null,
        };
    }

    public static void ConfigureDisplay(IDisplay display, HardwareSettings settings)
    {
        ArgumentNullException.ThrowIfNull(display);
        ArgumentNullException.ThrowIfNull(settings);
        display.MaxAspectRatio = settings.MaxAspectRatio;
        display.MinAspectRatio = settings.MinAspectRatio;
        display.SplitScreenAspectProfile = settings.SplitScreenAspectProfile;
        // OfType skips the null entries that the list may hold.
        foreach (var profile in settings.ScreenAspectProfiles.OfType<IScreenAspectProfile>())
        {
            display.AddProfile(profile);
        }
    }

    protected override void InitializeModule()
    {
        var hardware = CreateService(CoreServices.Get<IPermissionsService>()!);
        CoreServices.Set<IHardwareService>(hardware);
        if (hardware is null)
        {
            Fail($"There is no hardware service for {Device.Platform}.");
        }

        // The service detects displays in its constructor, before anyone can listen, so the first
        // display has to be configured here.
        if (hardware.TryGetDevice<IDisplay>(out var display))
        {
            ConfigureDisplay(display, Settings);
        }

        hardware.PrimaryDisplayChanged += primary => ConfigureDisplay(primary, Settings);
        Application.WorldEmptied += Withdraw;
        OnSuccess();

        void Withdraw()
        {
            // Unsubscribes itself first, so that one service is disposed only once by this
            // handler.
            Application.WorldEmptied -= Withdraw;
            hardware.Dispose();
        }
    }

    protected override bool IsModuleInitialized() => CoreServices.TryGet<IHardwareService>(out _);
}
