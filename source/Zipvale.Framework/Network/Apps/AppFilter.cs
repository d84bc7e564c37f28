namespace Zipvale.Framework;

public static class AppFilter
{
    /// <summary>Returns false for every app until the network service is ready.</summary>
    public static bool IsAppInstalled(string? app) =>
        TavroNetworkService.IsReady
        && !string.IsNullOrEmpty(app)
        && (TavroNetworkService.UserTelemetry.ListOfInstalledApps ?? "").Split(',').Contains(app);
}
