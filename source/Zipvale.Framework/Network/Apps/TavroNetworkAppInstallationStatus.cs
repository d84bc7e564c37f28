using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Keeps the install and removal dates of apps across a reinstall, as one text in user data.</summary>
public static class TavroNetworkAppInstallationStatus
{
    private const string Key = "DATE_INSTALL_PROXY_UNINSTALL_PROXY";

    private static readonly List<string> s_entries = [];

    static TavroNetworkAppInstallationStatus() => Application.WorldEmptied += s_entries.Clear;

    public static void Load()
    {
        s_entries.Clear();
        foreach (var entry in UserDataManager.LoadString(Key).Split(';'))
        {
            if (entry.Split('_') is [var app, var install, var uninstall, ..])
            {
                var (installKey, uninstallKey) = KeysOf(app);
                SaveManager.Instance.Save(installKey, install);
                SaveManager.Instance.Save(uninstallKey, uninstall);
            }
        }
    }

    public static void Add(string appName, string installValue, string uninstallValue) =>
        s_entries.Add($"{appName}_{installValue}_{uninstallValue}");

    /// <summary>Saves the dates. If the device reported no apps, the dates saved earlier are kept.</summary>
    public static void Save()
    {
        if (s_entries.Count > 0)
        {
            UserDataManager.SaveString(Key, string.Join(';', s_entries));
        }
    }

    internal static (string Install, string Uninstall) KeysOf(string app) =>
        ($"DATE_{app}_INSTALL_PROXY", $"DATE_{app}_UNINSTALL_PROXY");
}
