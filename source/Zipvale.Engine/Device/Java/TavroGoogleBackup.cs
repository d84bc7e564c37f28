namespace Zipvale.Engine.Java;

/// <summary>
/// Keeps the <see cref="DeviceBackup"/> up to date. There are no shared preferences to load or remove, because no older
/// version of the game wrote any on a desktop.
/// </summary>
[JavaClass("com.tavro.platforms.android.google.backup.TavroGoogleBackup")]
internal static class TavroGoogleBackup
{
    public static void backupDataChanged() => DeviceBackup.MarkChanged();

    public static string loadTavroTelemetrySharedPreferencesValue(string key) => "";

    public static void removeTavroTelemetrySharedPreferencesKey(string key) { }
}
