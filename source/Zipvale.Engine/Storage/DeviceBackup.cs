using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zipvale.Engine;

/// <summary>
/// The few preferences that belong to the user rather than to the installation, in a file of their own. If that file is
/// copied into an empty data folder, or if the preferences are damaged, the game continues as the same player.
/// </summary>
internal static class DeviceBackup
{
    public const string FileName = "backup.json";

    /// <summary>The preference that lists the backup's keys, separated by commas. Their values are strings.</summary>
    private const string ListKey = "PersistentDataAndroidBackupKeys";

    /// <summary>The preference with the player's account key.</summary>
    private const string IdKey = "TAVRO_UNIQUE_USER_ID";

    private static readonly AutoSave s_autoSave = new(WriteLater, ReportFailure);
    private static string? s_path;

    public static void MarkChanged() => s_autoSave.IsChanged = true;

    public static void WriteWhenDue() => s_autoSave.Update();

    public static void Flush() => s_autoSave.Flush();

    /// <summary>
    /// Sets the folder of the backup. If the folder holds nothing but a backup, that is restored.
    /// </summary>
    public static void Open(string? folder)
    {
        s_autoSave.Finish();
        s_autoSave.IsChanged = false;
        s_path = folder is null ? null : Path.Combine(folder, FileName);
        RestoreIf(() => Directory.EnumerateFileSystemEntries(folder!).All(IsBackupOrLock));
    }

    /// <summary>Restores the backup after the preferences were lost.</summary>
    public static void Restore() => RestoreIf(static () => true);

    private static void RestoreIf(Func<bool> isWanted)
    {
        try
        {
            if (File.Exists(s_path) && isWanted())
            {
                Restore(s_path);
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{s_path} cannot be read, and is left as it is: {exception.Message}");
            s_path = null;
        }
    }

    private static bool IsBackupOrLock(string path) => Path.GetFileName(path) is FileName or DataFolder.LockName;

    private static void Restore(string path)
    {
        if (Parse(File.ReadAllText(path)) is not { } values)
        {
            Log.Error($"The backup is damaged and was not restored; it is now in {SafeFile.SetAside(path)}.");
            return;
        }

        foreach (var (key, value) in values)
        {
            Preferences.SetText(key, value);
        }

        // The values are written at once. After a crash, the folder might hold other files, and the backup would not be
        // read again.
        Preferences.SetText(ListKey, string.Join(',', values.Keys));
        Preferences.Flush();
        Log.Info("The backup was restored.");
    }

    private static Dictionary<string, string>? Parse(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            return document
                .RootElement.EnumerateObject()
                .ToDictionary(static entry => entry.Name, static entry => entry.Value.GetString() ?? "");
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    private static Task WriteLater()
    {
        if (s_path is not { } path)
        {
            return Task.CompletedTask;
        }

        var values = new JsonObject();
        foreach (var key in Preferences.GetText(ListKey).Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            values[key] = Preferences.GetText(key);
        }

        return SafeFile.RunLater(() =>
        {
            KeepOtherId(path, (string?)values[IdKey]);
            SafeFile.WriteText(path, values.ToString());
        });
    }

    /// <summary>
    /// Renames a backup that has another account's id. If the preferences were lost, this file may be the only one that
    /// still has the id of the player's account.
    /// </summary>
    private static void KeepOtherId(string path, string? id)
    {
        if (
            File.Exists(path)
            && Parse(File.ReadAllText(path))?.GetValueOrDefault(IdKey) is { Length: > 0 } other
            && other != id
        )
        {
            Log.Warning($"The backup belongs to another account; it is now in {SafeFile.SetAside(path)}.");
        }
    }

    private static void ReportFailure(Exception exception) =>
        Log.Error($"The backup could not be written: {exception.Message}");
}
