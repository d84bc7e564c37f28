namespace Zipvale.Framework;

public static class AppFilter
{
    /// <summary>False for all until the network service is ready.</summary>
    public static bool IsAppInstalled(string? app) =>
        TavroNetworkService.IsReady
        && !string.IsNullOrEmpty(app)
        && (TavroNetworkService.UserTelemetry.ListOfInstalledApps ?? "").Split(',').Contains(app);
}
