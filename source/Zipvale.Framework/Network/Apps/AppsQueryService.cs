namespace Zipvale.Framework;

/// <summary>
/// Detects the installed apps, restoring their install and removal dates first and saving them afterwards.
/// </summary>
public sealed class AppsQueryService
{
    private readonly AppsQueryInterop _appsQueryInterop = new();

    public string GetListOfInstalledApps()
    {
        TavroNetworkAppInstallationStatus.Load();
        var apps = _appsQueryInterop.DetectInstalledApps();
        TavroNetworkAppInstallationStatus.Save();
        return apps;
    }

    public string QuerySchemeToAppAcronym(IReadOnlyDictionary<string, string> map) =>
        _appsQueryInterop.QuerySchemeToAppAcronym(map);

    public static bool CheckAppInstalled(string app) => AppsQueryInterop.CheckAppInstalled(app);
}
