namespace Zipvale.Framework;

/// <summary>Queries the device for the maker's apps that are installed.</summary>
public sealed class AppsQueryInterop
{
    private bool _appInstallationStatusUpdated;

    public string DetectInstalledApps() =>
        QuerySchemeToAppAcronym(TavroStudiosAndroidPackageIds.DEFAULT_PACKAGE_MAPPING);

    /// <summary>Returns the codes of the installed apps, separated by commas.</summary>
    public string QuerySchemeToAppAcronym(IReadOnlyDictionary<string, string> packageMap)
    {
        if (AndroidAppSecurity.InstalledPackages is not { } packages)
        {
            return "";
        }

        var installed = packages.Select(packageMap.GetValueOrDefault).OfType<string>().Distinct().ToList();
        if (!_appInstallationStatusUpdated)
        {
            foreach (var (package, code) in packageMap)
            {
                if (package != TavroStudiosAndroidPackageIds.InternalTool)
                {
                    TavroNetworkTelemetry.UpdateAppInstallationStatus(code, installed.Contains(code));
                }
            }

            _appInstallationStatusUpdated = true;
        }

        return string.Join(',', installed);
    }

    /// <summary>Always returns false: this platform cannot query a single app.</summary>
    public static bool CheckAppInstalled(string app) => false;
}
