namespace Zipvale.Engine.Java;

/// <summary>A desktop's backup takes the data folder as it is, and no older version of the game kept anything here.</summary>
[JavaClass("com.tavro.platforms.android.google.backup.TavroGoogleBackup")]
internal static class TavroGoogleBackup
{
    public static void backupDataChanged() { }

    public static string loadTavroTelemetrySharedPreferencesValue(string key) => "";

    public static void removeTavroTelemetrySharedPreferencesKey(string key) { }
}
