using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The device's backup of the program's data, and the store in which an older version kept some of it.</summary>
public static class GoogleBackupInterop
{
    public const string JavaClassName = "com.tavro.platforms.android.google.backup.TavroGoogleBackup";

    public static void BackupDataChanged()
    {
        using var backup = new JavaClass(JavaClassName);
        backup.Call("backupDataChanged");
    }

    /// <summary>Null, empty or "{}" when nothing is stored.</summary>
    public static string? LoadTavroTelemetrySharedPreferencesValue(string key)
    {
        using var backup = new JavaClass(JavaClassName);
        return backup.Call<string?>("loadTavroTelemetrySharedPreferencesValue", key);
    }

    public static void RemoveTavroTelemetrySharedPreferencesKey(string key)
    {
        using var backup = new JavaClass(JavaClassName);
        backup.Call("removeTavroTelemetrySharedPreferencesKey", key);
    }
}
