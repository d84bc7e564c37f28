namespace Zipvale.Engine.Java;

/// <summary>Keeps the <see cref="DeviceBackup"/> up to date. No older version of the game kept shared preferences here.</summary>
[JavaClass("com.tavro.platforms.android.google.backup.TavroGoogleBackup")]
internal static class TavroGoogleBackup
{
    public static void backupDataChanged() => DeviceBackup.MarkChanged();

    public static string loadTavroTelemetrySharedPreferencesValue(string key) => "";

    public static void removeTavroTelemetrySharedPreferencesKey(string key) { }
}
